import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { AppState, StyleSheet } from 'react-native';
import WebView from 'react-native-webview';

import { openLink } from '#/core/device/links';

import { isOwnPage, ownOrigins } from './ownPages';
import type { PageViewProps } from './pageViewProps';
import { guardDevices } from './scripts';

/** A page's link to a telephone number, a chat or a wallet belongs to another app. */
function staysInPage({ url }: { url: string }): boolean {
  if (/^(https?|about):/i.test(url)) return true;
  openLink(url).catch((error: Error) => console.log('link of a page:', error.message));
  return false;
}

export const PageView = ({
  ref,
  url,
  showScrollIndicator,
  allowFileAccess = false,
  allowFileAccessFromFileURLs = false,
  onProgress,
  onLoaded,
  onFailed,
  onGone,
  onMessage,
}: PageViewProps) => {
  const view = useRef<WebView<object>>(null);
  const [own, setOwn] = useState(() => isOwnPage(url));
  // a phone that is short of memory ends pages, while the camera is open for example: such a view stays white
  const [state, setState] = useState<'open' | 'ended' | 'failed'>('open');
  const lastEnd = useRef(-Infinity);
  useEffect(() => {
    if (state !== 'ended') return;
    const look = () => {
      // until then there is no memory for a new one either
      if (AppState.currentState === 'active') setState('open');
    };
    look();
    const watch = AppState.addEventListener('change', look);
    return () => watch.remove();
  }, [state]);
  const ended = () => {
    const now = performance.now();
    // what ends again before the user's eyes does so at each load
    const again = AppState.currentState === 'active' && now - lastEnd.current < 60_000;
    lastEnd.current = now;
    setState(again ? 'failed' : 'ended');
    onGone?.();
    if (again) onFailed();
  };
  useImperativeHandle(ref, () => ({
    run: (script) => view.current?.injectJavaScript(script),
    goBack: () => view.current?.goBack(),
    reload: () => (view.current ? view.current.reload() : setState('open')),
  }));
  if (state !== 'open') return null;
  return (
    <WebView<object>
      ref={view}
      source={{ uri: url }}
      style={styles.page}
      startInLoadingState
      pullToRefreshEnabled
      domStorageEnabled
      // what a page opens in a new window takes its place
      setSupportMultipleWindows={false}
      // of what isn't in this list the package itself would ask whether an app opens it, and phones keep that to themselves
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={staysInPage}
      geolocationEnabled={own}
      injectedJavaScriptBeforeContentLoaded={guardDevices(ownOrigins)}
      mixedContentMode="never"
      allowFileAccess={allowFileAccess}
      allowFileAccessFromFileURLs={allowFileAccessFromFileURLs}
      showsHorizontalScrollIndicator={showScrollIndicator.x}
      showsVerticalScrollIndicator={showScrollIndicator.y}
      onLoadStart={({ nativeEvent }) => setOwn(isOwnPage(nativeEvent.url))}
      onLoadProgress={({ nativeEvent }) => onProgress(nativeEvent)}
      onNavigationStateChange={(page) => {
        if (!page.loading) onLoaded(page);
      }}
      onError={onFailed}
      onRenderProcessGone={ended}
      onMessage={({ nativeEvent }) => onMessage(nativeEvent.data, nativeEvent.url)}
    />
  );
};

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'transparent' } });
