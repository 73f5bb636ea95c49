import { useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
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
  onMessage,
}: PageViewProps) => {
  const view = useRef<WebView<object>>(null);
  const [own, setOwn] = useState(() => isOwnPage(url));
  const [lost, setLost] = useState(0);
  useImperativeHandle(ref, () => ({
    run: (script) => view.current?.injectJavaScript(script),
    goBack: () => view.current?.goBack(),
    reload: () => view.current?.reload(),
  }));
  return (
    <WebView<object>
      // a phone that is short of memory ends pages, while the camera is open for example: such a view stays white
      key={lost}
      onRenderProcessGone={() => setLost(lost + 1)}
      ref={view}
      source={{ uri: url }}
      style={styles.page}
      startInLoadingState
      pullToRefreshEnabled
      domStorageEnabled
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
      onMessage={({ nativeEvent }) => onMessage(nativeEvent.data, nativeEvent.url)}
    />
  );
};

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'transparent' } });
