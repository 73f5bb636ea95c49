import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type TextInput, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { useBackHandler } from '#/core/device/backButton';
import { focusIfFree } from '#/core/device/focusIfFree';
import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import { empty } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { giveCode, ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { EmptyCartView } from '#/core/ui/EmptyCartView';
import { KeyboardSpace } from '#/core/ui/form/KeyboardSpace';
import { Icon } from '#/core/ui/Icon';
import { fullPage } from '#/core/ui/look';
import { OpeningProgress, type ProgressProps } from '#/core/ui/Progress';
import { getSales } from '#/sale/opening';
import type { SaleScreenProps } from '#/sale/SaleScreen';
import { setDetailObj, setState } from '#/sale/state';

import { CartList } from './CartList';
import { Footer } from './Footer';
import { Header } from './Header';
import { MemberPromoInfoModal } from './MemberPromoInfoModal';
import { NoResepModal } from './NoResepModal';
import { SalesPicker, WarehousePicker } from './pickers';
import { SellingInfo } from './SellingInfo';
import { ShiftNotice } from './ShiftNotice';
import { useCustomerChange } from './useCustomerChange';
import { useOpening } from './useOpening';

/** What the tablet layout makes the till do: it draws the header with these buttons itself. */
export type TillHandle = Record<
  'handleBackPress' | 'showModalInputResep' | 'showModalPickerSales' | 'showModalPickerWarehouse' | 'showModalInfoPromo',
  () => void
>;

type Props = SaleScreenProps & {
  /** Receives the till. With it the till is a part of the tablet layout: cart and foot only. */
  refs?: (till: TillHandle) => void;
};

/** The counter: a sale is put together here, and paid on the next screen. */
export const SalePhoneScreen = ({ navigation, giveUpSale, refs }: Props) => {
  const embedded = refs !== undefined;
  const dispatch = useAppDispatch();
  const { warn, ask, alerts } = useAlerts();
  const { loading, shiftMissing, setShiftMissing, askDiscount } = useOpening(warn, navigation);
  useCustomerChange(warn);
  const selling = useAppSelector((state) => state.transaksipenjualanReducer.cart.length > 0);
  const pjresep = useAppSelector((state) => state.transaksipenjualanReducer.detail.pjresep);
  const [window, setWindow] = useState<'promo' | 'resep' | 'gudang' | 'sales'>();
  const closeWindow = () => setWindow(undefined);
  const search = useRef<TextInput>(null);
  const typing = useKeyboardVisible() && !embedded;

  const leave = async () => {
    await giveUpSale();
    // a receipt may have opened below the questions
    if (navigation.isFocused()) navigation.navigate('screenDashboard', undefined, { pop: true });
  };
  const [showModalPickerSales, loadingGetSales] = useAction(async () => {
    if (await dispatch(getSales())) setWindow('sales');
  });
  const till: TillHandle = {
    handleBackPress: () =>
      systemAlert('Keluar Menu Penjualan', 'Apakah anda yakin untuk keluar menu Penjualan ?', [
        { text: 'Batal' },
        { text: 'Keluar', onPress: () => void leave() },
      ]),
    showModalInputResep: () => setWindow('resep'),
    showModalPickerSales: () => void showModalPickerSales(),
    showModalPickerWarehouse: () => setWindow('gudang'),
    showModalInfoPromo: () => setWindow('promo'),
  };
  useBackHandler(
    () => {
      if (navigation.isFocused()) till.handleBackPress();
      else navigation.goBack();
      return true;
    },
    { onlyFocused: false },
  );
  const handOut = useEffectEvent(() => refs?.(till));
  useEffect(() => void handOut(), []);

  const focusSearch = () => {
    // a field that already has the focus brings the keyboard up only when it gets it anew
    search.current?.blur();
    search.current?.focus();
  };
  /** One code after the other is looked up, over the till. */
  const lookUp = (text: string) => {
    dispatch(setState({ cari: text }));
    // a code that was scanned into a quantity leaves nothing with the focus, and the next one comes before the answer; once another
    // screen lies above, a phone refuses it
    focusIfFree(search.current);
    navigation.navigate('menuSearchObatBarcodeKode', { from: 'index', goBack });
    // a browser is still leaving the quantity
    setTimeout(() => focusIfFree(search.current));
  };
  useScannedCodes(lookUp, !embedded);
  /** After a scanned code the field is ready for the next one. */
  const goBack = () => {
    const stop = navigation.addListener('focus', () => {
      stop();
      focusIfFree(search.current);
    });
    navigation.goBack();
  };

  return (
    <View collapsable={false} style={fullPage} pointerEvents={loading ? 'none' : 'auto'}>
      {!embedded && <Header navigation={navigation} till={till} searchRef={search} onSearch={giveCode} />}
      <KeyboardSpace>
        {selling ? (
          <CartList warn={warn} ask={ask} navigation={navigation} />
        ) : embedded ? (
          <EmptyCartView title="" description="Keranjang belanja anda kosong" />
        ) : (
          <EmptyCartView icon={<Icon type="Ionicons" name="add-circle" size={90} />} onIconPress={focusSearch} />
        )}
      </KeyboardSpace>
      <Footer
        navigation={navigation}
        embedded={embedded}
        resetVisible={!typing}
        onReset={() =>
          ask({ title: 'Konfirmasi Batal Penjualan', message: 'Apakah Anda yakin untuk membatalkan penjualan?' }, () => {
            askDiscount();
            void giveUpSale();
          })
        }
      />

      <WarehousePicker isVisible={window === 'gudang'} closeModal={closeWindow} />
      <SalesPicker isVisible={window === 'sales'} closeModal={closeWindow} />
      <MemberPromoInfoModal isVisible={window === 'promo'} onClosePress={closeWindow} />
      <NoResepModal
        isVisible={window === 'resep'}
        value={pjresep}
        onBackButtonPress={closeWindow}
        onSubmit={(text) => {
          if (empty(text)) return systemAlert('', 'Harap isi no. resep');
          dispatch(setDetailObj({ pjresep: text }));
          return closeWindow();
        }}
      />
      {!shiftMissing && <SellingInfo navigation={navigation} ask={ask} />}
      <ShiftNotice isVisible={shiftMissing} onClose={() => setShiftMissing(false)} warn={warn} navigation={navigation} />
      {!embedded && <ReadyForCodes />}
      {alerts}
      <Busy waiting={loading || loadingGetSales} embedded={embedded} codes={selling && !loading && 'later'} />
    </View>
  );
};

type BusyProps = Pick<ProgressProps, 'codes'> & { waiting: boolean; embedded: boolean };

/** Blocks the till while something runs. Every scanned code does that, and the till isn't drawn anew for it. */
const Busy = ({ waiting, embedded, codes }: BusyProps) => {
  // a screen above shows for itself that it is busy, and so does the search beside the cart
  const focused = useIsFocused();
  const loadingPJ = useAppSelector((state) => state.transaksipenjualanReducer.loadingPJ);
  return <OpeningProgress visible={focused && (waiting || (loadingPJ && !embedded))} version={2} codes={codes} />;
};
