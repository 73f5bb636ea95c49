import { ApolloProvider } from '@apollo/client/react';
import { render } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';

import { createGraphClient } from '#/core/server/graphClient';
import { makeStore } from '#/core/store/store';

/** Draws a part of the app for whoever is signed in, with a store of its own. */
export const draw = async (part: ReactElement) =>
  render(
    <ApolloProvider client={await createGraphClient()}>
      <Provider store={makeStore()}>{part}</Provider>
    </ApolloProvider>,
  );
