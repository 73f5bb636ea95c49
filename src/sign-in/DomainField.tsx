import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

import { site } from '#/core/stage/config';
import { themeobject } from '#/core/stage/theme';

import { IconField } from './IconField';

type Props = { value: string; onChangeText: (text: string) => void; next: RefObject<TextInput | null> };

/** The part of the outlet's web address that is its own. */
export const DomainField = (props: Props) => (
  <IconField
    icon="home"
    placeholder="Domain"
    suffix={`.${themeobject.labeltheme}${site.domainEnding}`}
    autoCapitalize="none"
    autoCorrect={false}
    {...props}
  />
);
