import { StyleSheet } from 'react-native';

import { isTablet } from '#/core/device/screen';
import { font, look, shadow } from '#/core/ui/look';

/** What is fixed for the till, beside what all screens share. */
export const s = StyleSheet.create({
  // a line of the cart
  cartItemContainer: {
    flexDirection: 'row',
    gap: 6,
    paddingHorizontal: look.margin,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
    backgroundColor: look.white,
  },
  tMain: { color: look.deep },
  tRed: { color: look.danger },
  // a small tablet's cart is narrower than a phone
  tEditHapus: { ...(isTablet() ? font.small : font.body), color: look.muted },

  tRacikanResep: { fontSize: 10, color: look.deep },

  /** What a button that leads on comes to. */
  buttonAmount: { ...font.total, fontSize: 24, lineHeight: 28 },

  /** Floats over the left end of the cart's last lines. */
  resetButton: {
    position: 'absolute',
    left: 15,
    top: -65,
    width: 50,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: look.stop,
    borderRadius: look.round,
    backgroundColor: look.white,
    ...shadow,
  },

  /** Read from the other side of the counter. */
  customerTotal: { ...font.total, fontSize: 30, color: look.deep },
});

/** So much at the left of a line is free for the button that floats there. */
export const underResetButton = 66;

/** Behind the editor of a line, on a tablet. */
export const backdrop = 'rgba(0, 0, 0, 0.7)';
