import { Switch, type SwitchProps } from 'react-native';

import { themeobject } from '#/core/stage/theme';

type Props = Pick<SwitchProps, 'value' | 'disabled' | 'onValueChange'> & { 'aria-label': string };

// a browser has a colour of its own for the knob of a switch that is on
const knob = { thumbColor: 'white', activeThumbColor: 'white' };

export const Toggle = ({ disabled, ...props }: Props) => (
  <Switch
    {...props}
    {...knob}
    disabled={disabled}
    trackColor={{ false: '#9AA8B5', true: themeobject.main }}
    style={disabled && { opacity: 0.4 }}
  />
);
