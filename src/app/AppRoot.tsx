import { Text } from 'react-native';
import { branch } from '#/core/stage/branch';
import { themeobject } from '#/core/stage/theme';

export const AppRoot = () => <Text style={{ color: themeobject.main }}>{branch.serverUrl}</Text>;
