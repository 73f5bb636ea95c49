import { Text, type TextProps } from 'react-native';

import { fontStack } from '#/core/device/fontStack';
import { type PoppinsType, typePoppins } from '#/core/ui/fonts';

export const PoppinsText = ({ type = 'regular', style, children = '', ...props }: TextProps & { type?: PoppinsType }) => (
  <Text {...props} style={[{ fontFamily: fontStack(typePoppins[type]), marginTop: -2, marginBottom: -4 }, style]}>
    {children}
  </Text>
);
