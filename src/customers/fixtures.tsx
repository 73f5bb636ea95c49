import { ApolloProvider } from '@apollo/client/react';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { Provider } from 'react-redux';

import { createGraphClient } from '#/core/server/graphClient';
import { makeStore } from '#/core/store/store';

import type { PageProps } from './page';

/** Draws one of the forms for somebody new, and fills it in. Gives the way to press its button, once it can be. */
export async function fillForm<T>(
  Form: ComponentType<PageProps & { onAdded: (added: T) => void }>,
  entry: Record<string, string>,
  onAdded: (added: T) => void,
) {
  render(
    <ApolloProvider client={await createGraphClient()}>
      <Provider store={makeStore()}>
        <Form navigation={{} as never} onAdded={onAdded} />
      </Provider>
    </ApolloProvider>,
  );
  const ready = () => waitFor(() => screen.getByRole('button', { name: 'SIMPAN', disabled: false }));
  await ready();
  for (const [label, text] of Object.entries(entry)) fireEvent.changeText(screen.getByLabelText(label), text);
  return async () => fireEvent.press(await ready());
}
