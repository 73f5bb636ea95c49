import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

import type { Form } from './application';

export type PageProps = { form: Form; change: (part: Partial<Form>) => void };

type TextName = { [K in keyof Form]: Form[K] extends string ? K : never }[keyof Form];

/** What makes an input the form's field of that name; `next` is where the keyboard's next key leads. */
export const fields = (form: Form, change: PageProps['change']) => (name: TextName, next?: RefObject<TextInput | null>) => ({
  value: form[name],
  onChangeText: (text: string) => change({ [name]: text }),
  ...(next && { returnKeyType: 'next' as const, submitBehavior: 'submit' as const, onSubmitEditing: () => next.current?.focus() }),
});
