import { appVersion } from '#/core/device/info';
import { look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';

export const VersionApp = () => <PoppinsText style={{ textAlign: 'center', color: look.deep }}>{` Versi ${appVersion} `}</PoppinsText>;
