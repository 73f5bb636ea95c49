import type { ApolloClient } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { type ReactNode, useEffect, useState } from 'react';

import { graphClient } from '#/core/server/graphClient';

/** Screens in here can ask the GraphQL server, all through the same client. */
export const GraphScope = ({ children }: { children: ReactNode }) => {
  const [client, setClient] = useState<ApolloClient>();
  useEffect(() => {
    graphClient().then(setClient, (error: Error) => console.log('no GraphQL client:', error.message));
  }, []);
  return client && <ApolloProvider client={client}>{children}</ApolloProvider>;
};
