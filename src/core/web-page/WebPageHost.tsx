import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useBackHandler as useBackButton } from '#/core/device/backButton';
import type { ScreenProps } from '#/core/navigation/types';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';
import { PageFailed } from '#/core/ui/PageFailed';

import { LoadingBar } from './LoadingBar';
import { isOwnPage, ownOrigins } from './ownPages';
import { noteIdentityGiven } from './PageMemory';
import { PageView } from './PageView';
import type { PageViewHandle, PageViewProps } from './pageViewProps';
import type { WebPageParams } from './params';
import { askOrigin, giveIdentity, takeIdentity } from './scripts';
import { usePageCommands } from './usePageCommands';

/** Shows a page of the back office, which may use the phone. Other screens can hold it, too: they hand it a route of their own making. */
export const WebPageHost = ({ navigation, route }: Pick<ScreenProps, 'navigation'> & { route: { params?: WebPageParams } }) => {
  const {
    url = '',
    siteTitle,
    showScrollIndicator = true,
    useBackHandler = false,
    useLoading = true,
    useHeader = true,
    usrInfo,
    allowFileAccess,
    allowFileAccessFromFileURLs,
  } = route.params ?? {};
  const { top } = useSafeAreaInsets();
  const view = useRef<PageViewHandle>(null);
  const [title, setTitle] = useState(siteTitle ?? ' ');
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  const { goBack, freeBack, onMessage, onPage, pictures } = usePageCommands(view, navigation);

  const back = () => {
    // the page before a failed one comes into sight again
    setState((now) => (now === 'failed' ? 'loading' : now));
    goBack();
  };
  useBackButton(() => {
    if (useBackHandler) back();
    return useBackHandler;
  });

  const known = Boolean(usrInfo);
  useEffect(() => {
    if (known) noteIdentityGiven();
  }, [known]);
  // while the page is still there
  useLayoutEffect(() => () => view.current?.run(takeIdentity(ownOrigins)), []);

  const onProgress: PageViewProps['onProgress'] = (page) => {
    onPage(page);
    if (usrInfo && isOwnPage(page.url)) view.current?.run(giveIdentity(usrInfo, ownOrigins));
  };
  const onLoaded: PageViewProps['onLoaded'] = (page) => {
    setTitle(siteTitle || page.title);
    setState((now) => (now === 'failed' ? now : 'shown'));
    view.current?.run(askOrigin);
  };
  const pageLost = (next: typeof state) => {
    freeBack();
    setState(next);
  };
  const pageGone = () => {
    onPage({ url: '', canGoBack: false });
    pageLost('loading');
  };
  const retry = () => {
    setState('loading');
    view.current?.reload();
  };

  return (
    <View style={fullPage}>
      {useHeader ? (
        <HeaderCustom navigation={navigation} title={title} backButtonCustom backButtonOnpress={back} notifOrderChatVisible={false} />
      ) : (
        <View style={{ height: top }} />
      )}
      <View style={styles.page}>
        <PageView
          ref={view}
          url={url}
          showScrollIndicator={
            typeof showScrollIndicator === 'boolean' ? { x: showScrollIndicator, y: showScrollIndicator } : showScrollIndicator
          }
          allowFileAccess={allowFileAccess}
          allowFileAccessFromFileURLs={allowFileAccessFromFileURLs}
          onProgress={onProgress}
          onLoaded={onLoaded}
          onFailed={() => pageLost('failed')}
          onGone={pageGone}
          onMessage={(text, from) => void onMessage(text, from)}
        />
        {state === 'loading' && useLoading && <LoadingBar />}
        {state === 'failed' && <PageFailed onRetry={retry} />}
      </View>
      {pictures}
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1 },
});
