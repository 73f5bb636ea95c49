import { registerRootComponent } from 'expo';
import { LogBox } from 'react-native';

import { AppRoot } from '#/app/AppRoot';

// warnings go to the console, not over the screen that is being looked at
LogBox.ignoreAllLogs();
registerRootComponent(AppRoot);
