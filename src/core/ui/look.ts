import { fontStack } from '#/core/device/fontStack';

/** What makes the screens one family, beside the theme's colours. */
export const look = {
  /** Texts from strong to faint. */
  ink: '#1F2933',
  muted: '#52606D',
  faint: '#7B8794',
  /** Borders and separators. */
  line: '#DDE3E9',
  /** Quiet surfaces: search boxes, chips. */
  soft: '#EDF1F5',
  radius: 10,
  /** The least height and width of what a finger taps. */
  touch: 44,
  light: fontStack('sans-serif-light'),
};
