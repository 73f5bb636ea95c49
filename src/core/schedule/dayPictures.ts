import type { ImageSourcePropType } from 'react-native';

import monday from '#img/1-off.png';
import mondayOn from '#img/1-on.png';
import tuesday from '#img/2-off.png';
import tuesdayOn from '#img/2-on.png';
import wednesday from '#img/3-off.png';
import wednesdayOn from '#img/3-on.png';
import thursday from '#img/4-off.png';
import thursdayOn from '#img/4-on.png';
import friday from '#img/5-off.png';
import fridayOn from '#img/5-on.png';
import saturday from '#img/6-off.png';
import saturdayOn from '#img/6-on.png';
import sunday from '#img/7-off.png';
import sundayOn from '#img/7-on.png';

/** 1 Monday to 7 Sunday; `on` while it is open. */
export const dayPictures: Record<number, { on: ImageSourcePropType; off: ImageSourcePropType }> = {
  1: { on: mondayOn, off: monday },
  2: { on: tuesdayOn, off: tuesday },
  3: { on: wednesdayOn, off: wednesday },
  4: { on: thursdayOn, off: thursday },
  5: { on: fridayOn, off: friday },
  6: { on: saturdayOn, off: saturday },
  7: { on: sundayOn, off: sunday },
};
