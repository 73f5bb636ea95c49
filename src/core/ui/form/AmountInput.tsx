import { type Ref, useImperativeHandle, useRef } from 'react';
import { TextInput, type TextInputProps } from 'react-native';

import { onTap } from '#/core/device/onTap';
import { selectAll } from '#/core/device/selectAll';
import { keyPressed } from '#/core/ui/dialog/scanning';

/**
 * With `selectTextOnFocus` an amount stays selected until somebody types: a second tap would put the caret in front of it, and 3 would
 * make 32.
 */
export const AmountInput = ({ ref, onFocus, onChangeText, ...input }: TextInputProps & { ref?: Ref<TextInput> }) => {
  const field = useRef<TextInput>(null);
  useImperativeHandle(ref, () => field.current!, []);
  const untouched = useRef(false);
  const tapped = () => {
    if (field.current && input.selectTextOnFocus && untouched.current) selectAll(field.current, input.value ?? '');
  };
  return (
    <TextInput
      ref={field}
      {...input}
      {...onTap(tapped)}
      onFocus={(event) => {
        untouched.current = true;
        onFocus?.(event);
      }}
      onChangeText={(text) => {
        keyPressed();
        untouched.current = false;
        onChangeText?.(text);
      }}
    />
  );
};
