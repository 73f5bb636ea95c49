import { type Ref, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { joinUrl } from '#/core/server/post';
import { site } from '#/core/stage/config';
import { themeobject } from '#/core/stage/theme';
import { look } from '#/core/ui/look';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/ModalWrapper';
import { PageFailed } from '#/core/ui/PageFailed';
import { LoadingBar } from '#/core/web-page/LoadingBar';
import { PageView } from '#/core/web-page/PageView';
import type { PageViewHandle } from '#/core/web-page/pageViewProps';

const terms = joinUrl(site.url, 'ravikamobile-terms-and-conditions/');
const nothing = () => {};

/** The terms, which only "SETUJU" closes; `onAgree` runs after that. */
export const TermsModal = ({ ref, onAgree }: { ref: Ref<ModalWrapperHandle>; onAgree: () => void }) => {
  const modal = useRef<ModalWrapperHandle>(null);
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
  const { height } = useWindowDimensions();
  const page = useRef<PageViewHandle>(null);
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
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
      <Pressable role="button" android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }} style={styles.agree} onPress={onAgree}>
        <Text style={styles.agreeText}>SETUJU</Text>
      </Pressable>
    </View>
  );
};

const styles = StyleSheet.create({
  card: { flexShrink: 1, padding: 12, borderRadius: look.radius, backgroundColor: 'white' },
  page: { flex: 1, overflow: 'hidden' },
  consent: { marginVertical: 12, fontSize: 15, lineHeight: 21, textAlign: 'center', color: look.ink },
  agree: {
    minHeight: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeobject.materialgreen,
  },
  agreeText: { fontSize: 16, fontWeight: 'bold', color: 'white' },
});
