import { Dimensions, StyleSheet } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { typePoppins } from '#/core/ui/fonts';

/** The window when the app started. */
export const { width, height: SCREEN_HEIGHT } = Dimensions.get('window');

const poppins = (fontFamily: string) => ({ fontFamily, marginTop: -2, marginBottom: -4 });

/** What the till's screens look like, from the cart to the payment. */
export const s = StyleSheet.create({
  tHeader: { color: 'white' },
  tHeaderBold: { color: 'white', fontWeight: 'bold' },

  tPoppins: poppins(typePoppins.regular),
  tPoppinsSBold: poppins(typePoppins.semibold),
  tPoppinsBold: poppins(typePoppins.bold),
  tPoppinsEBold: poppins(typePoppins.extrabold),

  // a line of the cart
  cartItemContainer: { backgroundColor: 'white' },
  tMain: { color: themeobject.statusbar },
  tRed: { color: '#C62828' },
  tEditHapus: { color: '#666' },
  wrapAct: { position: 'absolute', right: 12, bottom: 10 },
  btnIcon: { width: 40, height: 40, borderRadius: 8, alignItems: 'center', justifyContent: 'center', backgroundColor: themeobject.main },
  tPlusMinus: { color: 'white' },
  inputItem: {
    width: 52,
    height: 40,
    padding: 0,
    borderWidth: 1,
    borderColor: themeobject.lightgray,
    borderRadius: 8,
    textAlign: 'center',
    textAlignVertical: 'center',
    fontSize: 16,
    fontWeight: 'bold',
    color: '#1F2933',
  },

  tRacikanResep: { fontSize: 10, fontFamily: typePoppins.extrabold, color: themeobject.statusbar },
  iRacikanResep: { fontSize: 28 },

  // the foot
  resetButton: {
    position: 'absolute',
    left: 15,
    top: -65,
    width: 50,
    height: 50,
    borderRadius: 25,
    borderWidth: 1,
    borderColor: themeobject.dangercolor,
    backgroundColor: 'white',
    alignItems: 'center',
    justifyContent: 'center',
    elevation: 5,
    boxShadow: '0 2px 6px rgba(0, 0, 0, 0.25)',
  },
  tFontSmall: { fontSize: 12 },

  // payment
  btnBayarNominal: {
    flexGrow: 1,
    flexBasis: 0,
    minHeight: 46,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeobject.main,
  },
  tBtnBayarNominal: { color: 'white', textAlign: 'center', fontSize: 16 },
  tBottomsheet: { fontSize: 16, textAlign: 'right' },
});
