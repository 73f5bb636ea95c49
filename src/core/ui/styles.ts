import { Dimensions, StyleSheet } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { look } from '#/core/ui/look';

/** The screen's width when the app started. */
export const widthDevice = Dimensions.get('window').width;

export const warnadefault = {
  main: '#3498DB',
  second: '',
  statusbar: '#19688E',
  containerbackground: '#ECF0F5',
  contentbackground: '#ffffff',
  inputborder: '#B6EEFF',
  inputbackground: '#F5F9FA',
  whitesmoke: '#F5F5F5',
  mintcream: '#F5FFFA',
  lightcyan: '#E0FFFF',
  ghostwhite: '#F8F8FF',
  lightgray: '#D3D3D3',
};

export const stylesWraper = StyleSheet.create({
  wrapCenter: { alignItems: 'center', justifyContent: 'center' },
  wrapFlexEnd: { flexDirection: 'row', justifyContent: 'flex-end' },
  wrapSpaceBetween: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', width: '100%' },
  row: { flexDirection: 'row', justifyContent: 'space-between' },
});

/** A row of chips to choose one from: `captBtnJenis` is a chip, `activeOption` on top of it the chosen one. */
export const mutasi_style = StyleSheet.create({
  captBtnJenis: {
    minHeight: 40,
    paddingHorizontal: 16,
    paddingVertical: 9,
    borderWidth: 1,
    borderColor: themeobject.main,
    borderRadius: 20,
    fontFamily: look.light,
    fontSize: 15,
    textAlign: 'center',
    textAlignVertical: 'center',
    color: look.ink,
  },
  activeOption: { backgroundColor: themeobject.main, color: 'white' },
});

const input = {
  minHeight: look.touch,
  paddingHorizontal: 12,
  borderWidth: 1,
  borderColor: themeobject.inputborderunfocus,
  borderRadius: 8,
  backgroundColor: themeobject.inputbackground,
  fontSize: 16,
  color: look.ink,
} as const;

const floating = { elevation: 3, boxShadow: '0 1px 4px rgba(0, 0, 0, 0.25)' } as const;

/** Forms. */
export const styles = StyleSheet.create({
  ...mutasi_style,
  activeOptionDisabled: { backgroundColor: themeobject.lightgray, borderColor: themeobject.lightgray, color: look.muted },
  totalRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingVertical: 8 },
  contentContainer: { flex: 1, padding: 12, backgroundColor: themeobject.contentbackground },
  containerTextInput: { flexDirection: 'row', alignItems: 'center', marginBottom: 10 },
  fakturContainer: { padding: 12, backgroundColor: themeobject.contentbackground2 },
  fakturText: { fontSize: 15, color: look.ink },
  modalContentItem: { minHeight: look.touch, justifyContent: 'center', paddingHorizontal: 16, paddingVertical: 10 },
  slidingcontainer: {
    flex: 1,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: themeobject.pencarianlistbg,
  },
  pencarianwrap: { padding: 12 },
  slidingupbutton: { minHeight: look.touch, alignItems: 'center', justifyContent: 'center' },
  buttonContainer: { flexDirection: 'row', gap: 8, padding: 12 },
  buttonShadow: { borderRadius: 8, ...floating },
  inputContainer: { marginBottom: 12 },
  inputLabel: { marginBottom: 4, fontSize: 13, color: look.muted },
  inputDiskon: { ...input, textAlign: 'right' },
  inputDisable: { ...input, backgroundColor: themeobject.lightgray },
  inputPicker: input,
  inputTgl: { ...input, paddingVertical: 10 },
  inputUpdate: { ...input, textAlign: 'center' },
  inputtextModalf0: input,
  inputtextModalf1: { ...input, flex: 1 },
  actionButtonIcon: { height: 22, fontSize: 20, color: 'white' },
  rowFront: {
    minHeight: look.touch,
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: look.line,
    backgroundColor: 'white',
  },
  rowBack: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    backgroundColor: themeobject.dangercolor,
  },
});

/** Dashboards. */
export const mainMenuStyle = StyleSheet.create({
  container: { height: 0.7 * widthDevice, margin: 10, borderRadius: look.radius, backgroundColor: 'white', ...floating },
  containerLogoView: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  containerLogoImg: { width: widthDevice / 1.08, height: widthDevice / 1.08, opacity: 0.2 },
  chart: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  grafikJudul: { paddingHorizontal: 14, paddingVertical: 10, borderBottomWidth: 1, borderBottomColor: look.line },
  textGrafikJudul: { fontSize: 16, fontWeight: 'bold', color: look.ink },
  grsfikContent: { flex: 1, padding: 10 },
  grafik: { flex: 1 },
  sectionTitle: { marginHorizontal: 12, marginTop: 16, marginBottom: 4, fontSize: 17, fontWeight: 'bold', color: look.ink },
  statistik: { flex: 1, margin: 6, padding: 12, borderRadius: look.radius, backgroundColor: 'white', ...floating },
  statistikJudul: { fontSize: 14, fontWeight: 'bold', color: look.ink },
  textHeadButtonDate: { paddingHorizontal: 10, paddingVertical: 10, textAlign: 'center' },
  textHeadButtonDateActive: { fontSize: 18, fontWeight: 'bold', color: themeobject.main },
  textHeadButtonDateInactive: { fontSize: 16, fontFamily: look.light, color: 'grey' },
  statistikIcon: { alignItems: 'center', justifyContent: 'center', paddingVertical: 6 },
  statistikHarga: { fontSize: 17, fontWeight: 'bold', color: look.ink },
  statistikKeterangan: { fontSize: 13, color: look.muted },
});

const dateBox = {
  flex: 1,
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
  gap: 8,
  minHeight: look.touch,
  paddingHorizontal: 8,
  borderRadius: 8,
  backgroundColor: look.soft,
} as const;

const chip = { minHeight: 40, justifyContent: 'center', marginRight: 8, paddingHorizontal: 14, borderRadius: 20 } as const;

/** The search box and the period filter of reports. */
export const ApKlLapComponents = StyleSheet.create({
  searchBar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 46,
    marginHorizontal: 10,
    borderRadius: 8,
    backgroundColor: look.soft,
  },
  searchBarTextInput: {
    flex: 1,
    minWidth: 0,
    minHeight: look.touch,
    paddingHorizontal: 14,
    paddingVertical: 6,
    fontSize: 16,
    color: look.ink,
  },
  searchBarViewIcon: { width: look.touch, height: look.touch, alignItems: 'center', justifyContent: 'center' },
  filterComponent: {
    margin: 10,
    paddingHorizontal: 12,
    paddingBottom: 12,
    borderRadius: look.radius,
    backgroundColor: 'white',
    ...floating,
  },
  filterHeadView: { minHeight: look.touch, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  filterHeadViewContent: { minHeight: look.touch, justifyContent: 'center' },
  filterHeadTextLeft: { fontSize: 12, color: look.muted },
  filterHeadTextRight: { fontWeight: 'bold', color: themeobject.buttontextcolor },
  filterContentView: { flexDirection: 'row', alignItems: 'center', marginVertical: 6 },
  filterDateTimeCenter: dateBox,
  filterDateTimeStart: dateBox,
  filterDateTimeEnd: dateBox,
  filterDateTimeSeparator: { paddingHorizontal: 6, color: look.muted },
  txtIcoDateLeft: { marginRight: 2 },
  txtIcoDateRight: { marginLeft: 2 },
  filterPeriode: { ...chip, backgroundColor: look.soft },
  filterPeriodeActive: { ...chip, backgroundColor: themeobject.main },
  txtFilterPeriode: { color: look.ink },
  txtFilterPeriodeActive: { color: 'white' },
});

export const styleVerifPembelian = StyleSheet.create({ itemBonusTitle: { fontSize: 14, color: 'grey' } });
