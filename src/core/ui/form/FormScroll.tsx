import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

import { KeyboardSpace } from './KeyboardSpace';

/** A form that scrolls: the keyboard makes it shorter, so that the field being typed in stays in sight. */
export const FormScroll = ({ children, ...props }: ScrollViewProps & { ref?: Ref<ScrollView> }) => (
  <KeyboardSpace>
    <ScrollView keyboardShouldPersistTaps="handled" {...props}>
      {children}
    </ScrollView>
  </KeyboardSpace>
);
