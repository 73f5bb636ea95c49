import type { ApolloClient } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import { View } from 'react-native';

import { navigation } from '#/core/navigation/container';
import { createGraphClient } from '#/core/server/graphClient';
import { branch } from '#/core/stage/branch';
import { store } from '#/core/store/store';

import { RootNavigator } from './RootNavigator';
import { StageBadge } from './StageBadge';

// a developer's way to any screen, from the browser's console: ravika.navigate('Home', { screen: 'menuBank' }); ravika.store is the state
if (branch.stage === 'local') Object.assign(globalThis, { ravika: Object.assign(navigation, { store }) });

export const App = () => {
  const [client, setClient] = useState<ApolloClient>();
  useEffect(() => {
    createGraphClient().then(setClient, (error: Error) => console.log('no GraphQL client:', error.message));
  }, []);
  // no screen is drawn that would ask the server through nothing; the client is there before the eye sees it
  if (!client) return null;
  return (
    <ApolloProvider client={client}>
      <View style={{ flex: 1 }}>
        <RootNavigator />
        <StageBadge />
      </View>
    </ApolloProvider>
  );
};
