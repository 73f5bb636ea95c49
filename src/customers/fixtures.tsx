import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { ComponentType } from 'react';

import { draw } from '#/core/fixtures';

import type { PageProps } from './page';

/** Draws one of the forms for somebody new, and fills it in. Gives the way to press its button, once it can be. */
export async function fillForm<T>(
  Form: ComponentType<PageProps & { onAdded: (added: T) => void }>,
  entry: Record<string, string>,
  onAdded: (added: T) => void,
) {
  await draw(<Form navigation={{} as never} onAdded={onAdded} />);
  const ready = () => waitFor(() => screen.getByRole('button', { name: 'SIMPAN', disabled: false }));
  await ready();
  for (const [label, text] of Object.entries(entry)) fireEvent.changeText(screen.getByLabelText(label), text);
  return async () => fireEvent.press(await ready());
}
