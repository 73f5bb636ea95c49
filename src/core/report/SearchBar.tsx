import { Pressable, type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';

import { Icon } from '#/core/ui/Icon';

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
  fontSizeIcon = 15,
  containerStyle,
}: Props) => (
  <View style={[styles.box, containerStyle]}>
    <TextInput
      style={styles.field}
      aria-label={placeholder}
      placeholderTextColor="#6B7680"
      autoCapitalize="none"
      autoCorrect={false}
      returnKeyType="search"
      enterKeyHint="search"
      {...{ placeholder, value, onChangeText }}
      onFocus={() => onFocus()}
      onBlur={() => onBlur()}
      onSubmitEditing={() => onSubmitEditing()}
    />
    <Pressable role="button" aria-label="Cari" style={styles.icon} onPress={() => onPressIcon()}>
      <Icon name="search" size={fontSizeIcon} color="grey" />
    </Pressable>
  </View>
);

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', marginHorizontal: 10, borderRadius: 8, backgroundColor: '#F0F0F0' },
  field: { flex: 1, minWidth: 0, height: 44, paddingLeft: 12, fontSize: 16, color: 'black' },
  icon: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
