import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { AppState, StyleSheet } from 'react-native';
import WebView from 'react-native-webview';

import { isOwnPage, ownOrigins } from './ownPages';
import type { PageViewProps } from './pageViewProps';
import { guardDevices } from './scripts';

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
  const [gone, setGone] = useState(false);
  useEffect(() => {
    const look = () => {
      // until then there is no memory for a new one either
      if (AppState.currentState === 'active') setGone(false);
    };
    if (gone) look();
    const watch = AppState.addEventListener('change', look);
    return () => watch.remove();
  }, [gone]);
  useImperativeHandle(ref, () => ({
    run: (script) => view.current?.injectJavaScript(script),
    goBack: () => view.current?.goBack(),
    reload: () => view.current?.reload(),
  }));
  if (gone) return null;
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
      onRenderProcessGone={() => {
        setGone(true);
        onGone?.();
      }}
      onMessage={({ nativeEvent }) => onMessage(nativeEvent.data, nativeEvent.url)}
    />
  );
};

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'transparent' } });
