import { useEffect, useState } from 'react';
import { NativeModules, StyleSheet } from 'react-native';
import WebView from 'react-native-webview';

import { getItem, removeItem, setItem } from '#/core/device/keyValue';
import { onSessionChanged } from '#/core/session/session';

import { ownOrigins } from './ownPages';
import { takeIdentity } from './scripts';

const key = 'pagesKnowUser';

/** A page learns who is signed in, and keeps it in its storage. */
export const noteIdentityGiven = (): void => void setItem(key, 'true').catch(() => undefined);

/**
 * A page that closes forgets the user, unless the app was ended before. So the pages' cookies and storage are also emptied after
 * each change of the session, the storage by an empty page of the same origin.
 */
export const PageMemory = () => {
  const [left, setLeft] = useState<string[]>([]);
  useEffect(
    () =>
      onSessionChanged(() => {
        getItem(key)
          .then((known) => known && setLeft(ownOrigins))
          .catch(() => undefined);
        NativeModules.Networking.clearCookies(() => undefined);
      }),
    [],
  );
  const [origin] = left;
  const next = () => {
    if (left.length === 1) removeItem(key).catch(() => undefined);
    setLeft(left.slice(1));
  };
  return (
    origin && (
      <WebView
        key={origin}
        source={{ html: `<script>${takeIdentity(ownOrigins)}</script>`, baseUrl: origin }}
        domStorageEnabled
        style={styles.hidden}
        containerStyle={styles.hidden}
        onLoadEnd={next}
      />
    )
  );
};

const styles = StyleSheet.create({ hidden: { position: 'absolute', width: 0, height: 0, opacity: 0 } });
