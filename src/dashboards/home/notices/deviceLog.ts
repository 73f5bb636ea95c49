import { Dimensions, PixelRatio } from 'react-native';

import { appVersion, maker, model, processors, systemVersion, uniqueId } from '#/core/device/info';
import { readSession } from '#/core/session/session';

/** On what the app runs, in the back office's own terms. */
export async function getMetaData() {
  const { uid, lastlogin } = await readSession('uid', 'lastlogin');
  const { height, width } = Dimensions.get('screen');
  const pixels = (points: number) => PixelRatio.getPixelSizeForLayoutSize(points);
  return {
    user_id: uid,
    sumdeviceid: uniqueId(),
    sumappversion: appVersion,
    sumandroidversion: systemVersion,
    sumdevice: model,
    summanufacturer: maker,
    sumscreendensity: String(Math.floor(Dimensions.get('window').width) || ''),
    sumscreensize: `${pixels(height)} x ${pixels(width)}`,
    sumnativeplatform: processors.join(','),
    sumopenglversion: '',
    sumdevicelanguage: Intl.DateTimeFormat().resolvedOptions().locale,
    sumlastlogin: lastlogin,
  };
}
