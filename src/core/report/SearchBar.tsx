import type { Ref } from 'react';
import { Pressable, type StyleProp, TextInput, View, type ViewStyle } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { ApKlLapComponents as styles } from '#/core/ui/styles';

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
  fontSizeIcon?: number;
  containerStyle?: StyleProp<ViewStyle>;
};

export const SearchBar = ({
  placeholder = 'Cari...',
  value = '',
  onFocus = nothing,
  onBlur = nothing,
  onChangeText = nothing,
  onSubmitEditing = nothing,
  onPressIcon = onBlur,
  inputRef,
  fontSizeIcon = 15,
  containerStyle,
}: Props) => (
  <View style={[styles.searchBar, containerStyle]}>
    <TextInput
      ref={inputRef}
      style={styles.searchBarTextInput}
      aria-label={placeholder}
      placeholderTextColor={look.muted}
      autoCapitalize="none"
      autoCorrect={false}
      returnKeyType="search"
      enterKeyHint="search"
      {...{ placeholder, value, onChangeText }}
      onFocus={() => onFocus()}
      onBlur={() => onBlur()}
      onSubmitEditing={() => onSubmitEditing()}
    />
    <Pressable role="button" aria-label="Cari" style={styles.searchBarViewIcon} onPress={() => onPressIcon()}>
      <Icon name="search" size={fontSizeIcon} color={look.muted} />
    </Pressable>
  </View>
);
