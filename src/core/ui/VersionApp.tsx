import { appVersion } from '#/core/device/info';
import { themeobject } from '#/core/stage/theme';
import { PoppinsText } from '#/core/ui/PoppinsText';

export const VersionApp = () => (
  <PoppinsText style={{ textAlign: 'center', color: themeobject.main }}>{` Versi ${appVersion} `}</PoppinsText>
);
