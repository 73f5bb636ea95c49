import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

import { site } from '#/core/stage/config';
import { themeobject } from '#/core/stage/theme';

import { IconField } from './IconField';

const ending = `.${themeobject.labeltheme}${site.domainEnding}`;

/** What an outlet is called at the login; people also type or paste its whole address. */
export function domainOf(typed: string): string {
  const [host = ''] = typed
    .trim()
    .replace(/^https?:\/\//i, '')
    .split('/');
  return host.toLowerCase().endsWith(ending) ? host.slice(0, -ending.length) : host;
}

type Props = { value: string; onChangeText: (text: string) => void; next: RefObject<TextInput | null> };

/** The part of the outlet's web address that is its own. */
export const DomainField = (props: Props) => (
  <IconField icon="home" placeholder="Domain" suffix={ending} autoCapitalize="none" autoCorrect={false} {...props} />
);
