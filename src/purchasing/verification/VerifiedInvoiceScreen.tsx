import { ScrollView, StyleSheet, View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { useAppSelector } from '#/core/store/hooks';
import { Chips } from '#/core/ui/form/Chip';
import { Field } from '#/core/ui/form/Field';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, fullPage, look } from '#/core/ui/look';
import { AmountInput, Pair } from '#/purchasing/AmountInput';
import { namesOf, payKinds } from '#/purchasing/purchase';

/** The invoice of the purchase under verification: to be read. */
export const VerifiedInvoiceScreen = ({ navigation }: ScreenProps) => {
  const { pemHeader, pemDetail, cart } = useAppSelector((state) => state.pembelianReducer);
  const app_jenis = useSession('app_jenis')?.app_jenis ?? '0';
  const { supplier, warehouse, account } = namesOf({ pemHeader, pemDetail });
  const text = (label: string, value: string) => <Field title={label} value={value} readOnly />;
  const amount = (label: string, value: unknown) => <AmountInput label={label} value={value} readOnly />;
  const kinds = payKinds(app_jenis, { cart, pemHeader });
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title=" Detail Pembelian" backButton light notifOrderChatVisible={false} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
        {text('No. PO', pemHeader.pono)}
        {text('No. Faktur', pemHeader.pemofaktur)}
        {text('Tanggal Faktur', pemHeader.pemotanggal)}
        {text('Supplier', supplier ?? 'Pilih Supplier')}
        {text('Gudang', warehouse ?? 'Pilih Gudang')}
        <Chips
          label="Jenis Pembayaran"
          options={kinds.map((kind) => ({ value: kind, text: kind, disabled: kind !== pemHeader.pemojenis }))}
          value={pemHeader.pemojenis}
          onChange={() => {}}
        />
        {pemHeader.pemojenis === 'TUNAI' && text('Data Akun', account ?? '')}
        {pemHeader.pemojenis === 'HUTANG' && text('Tanggal Jatuh Tempo', pemHeader.pemodeadline)}
        {amount('Subtotal', pemHeader.pemototal)}
        <Pair>
          {amount('Diskon(%)', pemHeader.pemodiskon)}
          {amount('Nominal Diskon', pemHeader.pemodiskontext)}
        </Pair>
        <Pair>
          {amount('Pajak(%)', pemHeader.pemopajak)}
          {amount('Nominal Pajak', pemHeader.pemopajaktext)}
        </Pair>
        {amount('Biaya', pemHeader.pemobiaya)}
      </ScrollView>
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, padding: look.margin, gap: 12 },
});
