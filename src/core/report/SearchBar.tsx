import type { Ref } from 'react';
import type { StyleProp, TextInput, ViewStyle } from 'react-native';

import { SearchField } from '#/core/ui/form/SearchField';
import { look } from '#/core/ui/look';

const nothing = () => {};

type Props = {
  placeholder?: string;
  value?: string;
  onFocus?: () => void;
  onBlur?: () => void;
  onChangeText?: (text: string) => void;
  onSubmitEditing?: () => void;
  /** A tap on the search icon does what leaving the field does, unless told. */
  onPressIcon?: () => void;
  inputRef?: Ref<TextInput>;
  containerStyle?: StyleProp<ViewStyle>;
};

/** A list's search box, with the margin of a page at its sides. */
export const SearchBar = ({
  placeholder = 'Cari...',
  value = '',
  onFocus = nothing,
  onBlur = nothing,
  onChangeText = nothing,
  onSubmitEditing = nothing,
  onPressIcon = onBlur,
  inputRef,
  containerStyle,
}: Props) => (
  <SearchField
    ref={inputRef}
    {...{ placeholder, value, onChangeText }}
    style={[{ marginHorizontal: look.margin, marginBottom: 8 }, containerStyle]}
    onFocus={() => onFocus()}
    onBlur={() => onBlur()}
    onSubmitEditing={() => onSubmitEditing()}
    onPressIcon={() => onPressIcon()}
  />
);
