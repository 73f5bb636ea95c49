/*
 * Shows the inputs for email, username, password and its repetition. The values live in the
 * parent's form: each change of text goes out through `change`, and the refs let the keyboard's
 * next key walk down the page.
 */
import { useRef } from 'react';
import type { TextInput } from 'react-native';

import { LabeledTextInput } from '#/core/ui/form/LabeledTextInput';

import { fields, type PageProps } from './page';

/** How the doctor will sign in. */
export const AccountPage = ({ form, change }: PageProps) => {
  const username = useRef<TextInput>(null);
  const password = useRef<TextInput>(null);
  const repetition = useRef<TextInput>(null);
  const field = fields(form, change);
  // Trims before it moves on, so ' drsari' is kept as 'drsari'. The prop has to stand after the
  // spread of `field`, whose own `onSubmitEditing` only moves the focus and would otherwise win.
  const toPassword = () => {
    change({ username: form.username.trim() });
    password.current?.focus();
  };
  return (
    <>
      <LabeledTextInput placeholder="Email" inputMode="email" autoCapitalize="none" autoCorrect={false} {...field('email', username)} />
      <LabeledTextInput
        ref={username}
        placeholder="Username"
        autoCapitalize="words"
        autoCorrect={false}
        maxLength={255}
        {...field('username', password)}
        onSubmitEditing={toPassword}
      />
      <LabeledTextInput ref={password} placeholder="Password" type="password" autoCapitalize="none" {...field('password', repetition)} />
      <LabeledTextInput
        ref={repetition}
        placeholder="Konfirmasi Password"
        type="password"
        autoCapitalize="none"
        {...field('confirm_password')}
      />
    </>
  );
};
