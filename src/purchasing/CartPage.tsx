import { type ReactElement, type ReactNode, useEffect, useEffectEvent } from 'react';
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { useSideways } from '#/core/device/screen';
import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import { toCurrency } from '#/core/format/money';
import type { Navigation } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { Empty } from '#/core/ui/Empty';
import { KeyboardSpace } from '#/core/ui/form/KeyboardSpace';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { TotalBar } from '#/core/ui/TotalBar';

import { usePurchaseAction } from './api';
import { namesOf, type PurchaseLine } from './purchase';
import { startPurchase } from './state';
import { mayStay, yesNo } from './useSaving';

type Props = {
  navigation: Navigation;
  ask: Alerts['ask'];
  title: string;
  /** What is lost by leaving. */
  leaving: { title: string; message: string };
  /** The invoice bar before there is an invoice. */
  noInvoice: string;
  onInvoice: () => void;
  /** What to do while there are no lines. */
  hint: string;
  search: ReactNode;
  /** Which lines are shown: all, unless told. */
  fits?: (line: PurchaseLine) => boolean;
  renderLine: (line: PurchaseLine, index: number) => ReactElement;
  onReset: () => void;
  /** Stand above the foot. */
  buttons: ReactNode;
  main: string;
  onMain: () => void;
  /** The cart is still growing: it can't be saved yet. */
  waiting?: boolean;
  busy: boolean;
  children: ReactNode;
};

/** The page of both carts: an invoice, its lines, and what can be done with them. It begins with an empty purchase. */
export const CartPage = (props: Props) => {
  const {
    navigation,
    ask,
    title,
    leaving,
    noInvoice,
    onInvoice,
    hint,
    search,
    fits = () => true,
    renderLine,
    onReset,
    buttons,
    main,
    onMain,
    waiting,
    busy,
    children,
  } = props;
  const dispatch = useAppDispatch();
  const { pemHeader, pemDetail, cart, unanswered } = useAppSelector((state) => state.pembelianReducer);
  const typing = useKeyboardVisible();
  const beside = useSideways();
  const [start, starting] = usePurchaseAction(async () => void (await dispatch(startPurchase())));
  const begin = useEffectEvent(start);
  useEffect(() => void begin(), []);

  const leave = () =>
    ask({ ...leaving, message: leaving.message + mayStay(unanswered), ...yesNo }, () =>
      navigation.navigate('screenDashboard', undefined, { pop: true }),
    );
  useBackHandler(() => {
    leave();
    return true;
  });

  const invoice = pemHeader.pemofaktur
    ? `Faktur : ${pemHeader.pemofaktur} - ${namesOf({ pemHeader, pemDetail }).supplier ?? ''}`
    : noInvoice;
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title={title} backButtonCustom backButtonOnpress={leave} notifOrderChatVisible={false} />
      <View style={beside && styles.beside}>
        <Pressable role="button" android_ripple={{ color: look.line }} style={[styles.invoice, beside && styles.part]} onPress={onInvoice}>
          <Text numberOfLines={1} style={styles.invoiceText}>
            {invoice}
          </Text>
          <Icon name="chevron-right" size={14} />
        </Pressable>
        {search && <View style={[styles.search, beside && styles.part]}>{search}</View>}
      </View>
      <KeyboardSpace>
        <FlatList
          contentContainerStyle={styles.lines}
          data={cart.map((line, index) => ({ line, index })).filter(({ line }) => fits(line))}
          renderItem={({ item: { line, index } }) => renderLine(line, index)}
          keyExtractor={({ line: { obatid, sodid }, index }) => `${obatid} ${sodid} ${index}`}
          keyboardShouldPersistTaps="handled"
          ListEmptyComponent={<Empty icon="receipt" title={cart.length ? 'Obat tidak ditemukan' : hint} />}
        />
      </KeyboardSpace>
      {!typing && (
        <View style={[column, beside && styles.beside]}>
          <View style={[styles.buttons, beside && styles.part]}>
            {cart.length > 0 && <IconTouch label="Kosongkan keranjang" name="redo" color={look.danger} onPress={onReset} />}
            {buttons}
          </View>
          <View style={beside && styles.part}>
            <TotalBar sums={[{ name: `${cart.length} obat`, amount: toCurrency(pemHeader.pemograndtotal, 2) }]}>
              <Button kind="go" place="foot" large={false} text={main} busy={waiting} onPress={onMain} />
            </TotalBar>
          </View>
        </View>
      )}
      <ProgressDialog visible={busy || starting} message="Loading..." codes="later" />
      {children}
    </View>
  );
};

const styles = StyleSheet.create({
  beside: { flexDirection: 'row', alignItems: 'center' },
  part: { flex: 1 },
  invoice: {
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: look.margin,
    backgroundColor: look.soft,
  },
  invoiceText: { ...font.body, flex: 1, color: look.muted },
  search: { ...column, padding: look.margin, gap: 8 },
  lines: { ...column, flexGrow: 1 },
  buttons: { flexDirection: 'row', gap: 8, paddingHorizontal: look.margin, paddingVertical: 8 },
});
