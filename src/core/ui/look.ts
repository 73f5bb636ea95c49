import type { TextStyle } from 'react-native';

import { fontStack } from '#/core/device/fontStack';
import { themeobject } from '#/core/stage/theme';

/**
 * Colours by what they are for, and sizes. Small white text stands on `deep`, `go` or `danger`; on `brand` and `stop`
 * white is for icons and texts of 20 bold.
 */
export const look = {
  /** Header, what is chosen, focus, icons. */
  brand: themeobject.main,
  /** Blue text, and the ground under small white text. */
  deep: themeobject.statusbar,
  /** The one button that leads on. */
  go: themeobject.materialgreen,
  /** Cancelling buttons whose red is fixed. */
  stop: themeobject.materialred,
  /** Red text: errors, prices, removing. */
  danger: '#C62828',
  warning: '#8A5A00',
  /** A notice, and the ground under it. */
  notice: '#664D03',
  noticeGround: themeobject.bootstrapWarning,
  /** Texts from strong to faint. */
  ink: '#1F2933',
  muted: '#52606D',
  faint: '#667380',
  /** Frame of what can be changed. */
  edge: '#AAAAAA',
  /** Separators. */
  line: '#DDE3E9',
  /** The ground of a screen; what is read-only or disabled. */
  soft: '#ECF0F5',
  /** The open or current row. */
  tint: '#E8F3FB',
  white: '#FFFFFF',
  /** Follows a finger on a filled ground; on a white one it is `line`. */
  ripple: 'rgba(255, 255, 255, 0.4)',
  /** Over the screen under a window. */
  dim: 'rgba(0, 0, 0, 0.5)',
  radius: 8,
  cardRadius: 12,
  /** Chips and circles. */
  round: 999,
  /** The least height and width of what a finger taps. */
  touch: 44,
  /** The margin of a page. */
  margin: 12,
  /** One column is no wider, also on a tablet. */
  column: 748,
  light: fontStack('sans-serif-light'),
};

/** Texts, in the phone's own typeface. */
export const font = {
  total: { fontSize: 28, fontWeight: 'bold', color: look.ink },
  title: { fontSize: 20, fontWeight: 'bold', color: look.ink },
  strong: { fontSize: 17, fontWeight: 'bold', color: look.ink },
  body: { fontSize: 16, color: look.ink },
  small: { fontSize: 14, color: look.muted },
  label: { fontSize: 12, color: look.muted },
} as const satisfies Record<string, TextStyle>;

/** A short text that stands out: a shift, a patient's number. */
export const badge = {
  flexShrink: 0,
  fontSize: font.small.fontSize,
  paddingHorizontal: 10,
  paddingVertical: 3,
  borderRadius: look.round,
  overflow: 'hidden',
  backgroundColor: look.deep,
  color: look.white,
} as const satisfies TextStyle;

/** Texts that are large already grow less than others where the phone's text is set larger: `maxFontSizeMultiplier`. */
export const largeGrows = 1.15;

/** What is as wide as the screen, but no wider than one column. */
export const column = { alignSelf: 'center', width: '100%', maxWidth: look.column } as const;

/** A screen, or the part of it that grows. */
export const fullPage = { flex: 1, backgroundColor: look.white } as const;

/** Holds the buttons at the foot of a form. */
export const foot = { ...column, padding: look.margin, borderTopWidth: 1, borderTopColor: look.line } as const;

/** The round picture of a person or a shop. */
export const portrait = (size: number) => ({ width: size, height: size, borderRadius: look.round, backgroundColor: look.soft });

/** Under what floats. */
export const shadow = { elevation: 3, boxShadow: '0 1px 4px rgba(0, 0, 0, 0.25)' } as const;
