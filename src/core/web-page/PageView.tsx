import { useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';
import WebView from 'react-native-webview';

import type { PageViewProps } from './pageViewProps';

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
  useImperativeHandle(ref, () => ({
    run: (script) => view.current?.injectJavaScript(script),
    goBack: () => view.current?.goBack(),
    reload: () => view.current?.reload(),
  }));
  return (
    <WebView<object>
      ref={view}
      source={{ uri: url }}
      style={styles.page}
      startInLoadingState
      pullToRefreshEnabled
      domStorageEnabled
      geolocationEnabled
      mixedContentMode="always"
      allowFileAccess={allowFileAccess}
      allowFileAccessFromFileURLs={allowFileAccessFromFileURLs}
      showsHorizontalScrollIndicator={showScrollIndicator.x}
      showsVerticalScrollIndicator={showScrollIndicator.y}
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
