/*
 * Shows the web page with the terms in a modal, above one button that agrees to them. The parent
 * opens the modal through its handle, and the same handle is kept here so that the button can hide
 * it and pass `onAgree` on to run afterwards. Inside, the page moves between loading, shown and
 * failed, and a retry starts it over.
 */
import { type Ref, useRef, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { joinUrl } from '#/core/server/post';
import { site } from '#/core/stage/config';
import { Button } from '#/core/ui/Button';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/dialog/ModalWrapper';
import { font, look } from '#/core/ui/look';
import { PageFailed } from '#/core/ui/PageFailed';
import { LoadingBar } from '#/core/web-page/LoadingBar';
import { PageView } from '#/core/web-page/PageView';
import type { PageViewHandle } from '#/core/web-page/pageViewProps';

const terms = joinUrl(site.url, 'ravikamobile-terms-and-conditions/');
const nothing = () => {};

/** The terms, which only "SETUJU" closes; `onAgree` runs after that. */
export const TermsModal = ({ ref, onAgree }: { ref: Ref<ModalWrapperHandle>; onAgree: () => void }) => {
  const modal = useRef<ModalWrapperHandle>(null);
  // One handle serves two holders: the local ref, which the button needs to hide the modal, and
  // the parent's ref, which may be a function or an object. Null is passed on as well, so neither
  // keeps a handle that is gone.
  const hold = (handle: ModalWrapperHandle | null) => {
    modal.current = handle;
    if (typeof ref === 'function') ref(handle);
    else if (ref) ref.current = handle;
  };
  return (
    <ModalWrapper
      onRef={hold}
      label="Syarat dan Ketentuan"
      margin={20}
      disableBack
      onBackdropPress={nothing}
      content={() => <Terms onAgree={() => modal.current?.hide(onAgree)} />}
    />
  );
};

const Terms = ({ onAgree }: { onAgree: () => void }) => {
  // The card's height follows the window less 40, the modal's margin of 20 above and below: a
  // window 800 high gives 760.
  const { height } = useWindowDimensions();
  const page = useRef<PageViewHandle>(null);
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  // The state must leave 'failed' here, because `onLoaded` doesn't overrule a failure: a load
  // event that comes after an error would otherwise hide the error page.
  const retry = () => {
    setState('loading');
    page.current?.reload();
  };
  return (
    <View style={[styles.card, { height: height - 40 }]}>
      <View style={styles.page}>
        <PageView
          ref={page}
          url={terms}
          showScrollIndicator={{ x: false, y: true }}
          onProgress={nothing}
          onMessage={nothing}
          onLoaded={() => setState((now) => (now === 'failed' ? now : 'shown'))}
          onFailed={() => setState('failed')}
        />
        {state === 'loading' && <LoadingBar />}
        {state === 'failed' && <PageFailed onRetry={retry} />}
      </View>
      <Text style={styles.consent}>{'Dengan Klik Tombol "SETUJU", Anda menyetujui syarat dan ketentuan diatas.'}</Text>
      <Button kind="go" place="foot" text="SETUJU" onPress={onAgree} />
    </View>
  );
};

const styles = StyleSheet.create({
  card: { flexShrink: 1, padding: 12, borderRadius: look.radius, backgroundColor: look.white },
  page: { flex: 1, overflow: 'hidden' },
  consent: { ...font.body, marginVertical: 12, lineHeight: 21, textAlign: 'center' },
});
