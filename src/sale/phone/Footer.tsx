import { Keyboard, Pressable, View } from 'react-native';
import { useStore } from 'react-redux';

import { plainCurrency, toCurrency } from '#/core/format/money';
import type { Navigation } from '#/core/navigation/types';
import { themeobject } from '#/core/stage/theme';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { finishTyping } from '#/core/ui/form/typing';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { NoticeStrip } from '#/core/ui/NoticeStrip';
import { TotalBar } from '#/core/ui/TotalBar';
import { AmountButton } from '#/sale/AmountButton';
import { isMixtureHead } from '#/sale/cart/lines';
import { shownKeys } from '#/sale/cart/rows';
import { getBulat, getDiskonMember, getTotal } from '#/sale/cart/tillTotal';
import { s } from '#/sale/look';
import { setState } from '#/sale/state';

type Props = { navigation: Navigation; embedded: boolean; resetVisible: boolean; onReset: () => void };

/** What the sale comes to, and the way to the payment. */
export const Footer = ({ navigation, embedded, resetVisible, onReset }: Props) => {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const { subtotal, diskon, total } = useAppSelector(getTotal);
  const { pjnominalpromo, pjdiskonpromo } = useAppSelector(getDiskonMember);
  const listCustom = useAppSelector((state) => state.transaksipenjualanReducer.listCustom);
  const stgApp = useAppSelector((state) => state.transaksipenjualanReducer.stgApp);
  const cstmbralon = useAppSelector(getBulat);
  const empty = useAppSelector((state) => state.transaksipenjualanReducer.cart.length === 0);
  const chosen = useAppSelector(({ transaksipenjualanReducer: { detail } }) => Boolean(detail.pasid || detail.dokid || detail.pjresep));
  // lines or prices are on their way
  const busy = useAppSelector((state) => state.transaksipenjualanReducer.loadingPJ);
  const settings = useAppSelector((state) => state.transaksipenjualanReducer.settings);
  const off = empty || busy || settings !== 'known';
  const items = `${useAppSelector(shownKeys).length} Item`;

  const pay = () => {
    if (!finishTyping()) return;
    const { cart } = store.getState().transaksipenjualanReducer;
    if (!cart.length) return;
    Keyboard.dismiss();
    dispatch(setState({ racikanQty: cart.filter(isMixtureHead) }));
    navigation.navigate('menuTransPenjualanObatbatchV2BayarCepat', { listCustom, cstmbralon, pjpajak: String(stgApp.stgppn) });
  };

  return (
    <View>
      {/* who was chosen may leave before anything is scanned */}
      {(!empty || chosen) && resetVisible && (
        <Pressable role="button" aria-label="Batalkan penjualan" style={s.resetButton} onPress={onReset}>
          <Icon name="times" size={24} color={look.stop} />
        </Pressable>
      )}
      {settings !== 'known' ? (
        <NoticeStrip
          busy
          text={settings === 'asked' ? 'Memuat pengaturan penjualan...' : 'Pengaturan penjualan belum bisa dimuat, dicoba lagi...'}
        />
      ) : (
        pjnominalpromo > 0 && (
          <NoticeStrip
            icon="star"
            iconColor={themeobject.orange}
            text={`Anda mendapatkan diskon member ${toCurrency(pjdiskonpromo, 2)}%`}
          />
        )
      )}
      <TotalBar
        sums={[
          { name: 'Sub Total', amount: plainCurrency(subtotal) },
          { name: 'Diskon', amount: plainCurrency(diskon) },
        ]}
      >
        <AmountButton
          icon="money-bill-wave"
          amount={embedded ? 'BAYAR' : plainCurrency(total)}
          text={items}
          label={`Bayar ${plainCurrency(total)}, ${items}`}
          disabled={off}
          onPress={pay}
        />
      </TotalBar>
    </View>
  );
};
