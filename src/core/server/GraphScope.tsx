import type { ApolloClient } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { type ReactNode, useEffect, useState } from 'react';

import { createGraphClient } from '#/core/server/graphClient';

let only: Promise<ApolloClient> | undefined;

/** Screens in here can ask the GraphQL server, all through the same client. It is made when the first of them opens. */
export const GraphScope = ({ children }: { children: ReactNode }) => {
  const [client, setClient] = useState<ApolloClient>();
  useEffect(() => {
    (only ??= createGraphClient()).then(setClient, (error: Error) => console.log('no GraphQL client:', error.message));
  }, []);
  return client && <ApolloProvider client={client}>{children}</ApolloProvider>;
};
