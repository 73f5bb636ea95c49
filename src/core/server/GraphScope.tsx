import type { ApolloClient } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { type ReactNode, useEffect, useState } from 'react';

import { graphClient } from '#/core/server/graphClient';

/** Screens in here can ask the GraphQL server, all through the same client. */
export const GraphScope = ({ children }: { children: ReactNode }) => {
  const [client, setClient] = useState<ApolloClient>();
  useEffect(() => {
    graphClient().then(setClient, (error: Error) =>
      // the page says so, and another try asks for the client again
      setClient(() => {
        throw error;
      }),
    );
  }, []);
  return client && <ApolloProvider client={client}>{children}</ApolloProvider>;
};
