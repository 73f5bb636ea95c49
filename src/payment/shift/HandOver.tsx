import { useQuery } from '@apollo/client/react';
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Button } from '#/core/ui/Button';
import { PickList } from '#/core/ui/dialog/PickList';
import { Field, Select } from '#/core/ui/form/Field';
import { font } from '#/core/ui/look';
import type { Id } from '#/sale/types';

import { bukanUser, type Closing, type ClosingFigures } from './closing';
import { cmbUser } from './documents';
import { MoneyRow } from './fields';
import { shiftMoney } from './ShiftReportBody';
import { ShiftReports } from './ShiftReports';
import type { Cashier } from './ShiftScreen';

type Props = {
  cashier: Cashier;
  figures: ClosingFigures;
  closing: Closing;
  /** Handed over: nothing changes any more, and the reports can be had. */
  tutupviewmode: boolean;
  onChange: (change: Partial<Closing>) => void;
  onProses: () => void;
  leave: () => void;
};

/** What the shift brought, and who takes over. */
export const HandOver = ({ cashier, figures, closing, tutupviewmode, onChange, onProses, leave }: Props) => {
  const { diserahkan, nama, catatan } = closing;
  return (
    <>
      <View>
        <MoneyRow bold label="Saldo Awal" value={figures.shfawal} />
        <MoneyRow label="Hasil Penjualan Apotek" value={figures.hslpenjualan} />
        <MoneyRow label="Pembayaran Piutang Apotek" value={figures.pmbpiutang} />
        <MoneyRow bold label="Total Pendapatan" value={figures.pendapatan} />
        <MoneyRow label="Retur Penjualan Apotek" value={figures.rtrpenjualan} />
        <MoneyRow bold label="Total Pengeluaran" value={figures.pengeluaran} />
        <MoneyRow bold label="Saldo Akhir" value={figures.saldoAkhir} />
        <MoneyRow bold label="Saldo Kasir" value={figures.saldokasir} />
        <MoneyRow bold label="Selisih Saldo" value={figures.selisih} format={shiftMoney} />
      </View>
      <Successor cashier={cashier} value={diserahkan} disabled={tutupviewmode} onChange={(user) => onChange({ diserahkan: user })} />
      {diserahkan === bukanUser && (
        <Field
          title="Nama"
          autoCapitalize="words"
          value={nama}
          readOnly={tutupviewmode}
          onChangeText={(text) => onChange({ nama: text })}
        />
      )}
      <Field
        title="Catatan"
        multiline
        value={catatan}
        readOnly={tutupviewmode}
        onChangeText={(text) => onChange({ catatan: text })}
        style={styles.note}
      />
      <Text style={styles.hint}>
        Apabila ada <Text style={styles.bold}>selisih saldo shift</Text>, silakan isi kolom catatan untuk memberi penjelasan ke Owner. Agar
        tidak terjadi salah paham.
      </Text>
      {tutupviewmode ? (
        <>
          <Reports {...{ cashier, figures, catatan }} />
          <Button text="Kembali" onPress={leave} />
        </>
      ) : (
        <Button kind="go" text="Proses" onPress={onProses} />
      )}
    </>
  );
};

type SuccessorProps = {
  cashier: Cashier;
  value: Closing['diserahkan'];
  disabled: boolean;
  onChange: (user: Closing['diserahkan']) => void;
};

const Successor = ({ cashier: { appid: a, uid, reg }, value, disabled, onChange }: SuccessorProps) => {
  const { data, loading } = useQuery(cmbUser, { variables: { input: { a, id: Number(uid), reg } }, fetchPolicy: 'no-cache' });
  const [isVisible, setVisible] = useState(false);
  const label = 'Di Serahkan Kepada';
  if (!data?.cmbUser) return <Select disabled label={label} value={loading ? 'loading' : 'No Data'} onPress={() => {}} />;
  const users = data.cmbUser.flatMap((user) => (user?.user_id ? { id: user.user_id as Id, name: user.username ?? '' } : []));
  const choices = [{ id: bukanUser as Id, name: bukanUser }, ...users];
  const close = () => setVisible(false);
  return (
    <>
      <Select
        disabled={disabled}
        label={label}
        value={choices.find(({ id }) => id === value)?.name ?? ''}
        onPress={() => setVisible(true)}
      />
      <PickList
        isVisible={isVisible}
        closeModal={close}
        title={label}
        searchBar={{ placeholderPhone: 'Cari Nama', placeholderTablet: 'Cari Nama' }}
        data={choices}
        nameOf={({ name }) => name}
        isCurrent={({ id }) => id === value}
        onPick={({ id }) => {
          onChange(id);
          close();
        }}
      />
    </>
  );
};

type ReportsProps = Pick<Props, 'cashier' | 'figures'> & { catatan: string };

const Reports = ({ cashier: { appid, reg, kl_nama, kl_logo, nama_lengkap }, figures, catatan }: ReportsProps) => {
  const { shfid, shfuser: username, shfawal, totaltransaksi, saldokasir: shfakhir } = figures;
  const told = useMemo(
    () => ({ nama_lengkap, username, shfawal, totaltransaksi, shfakhir, catatan }),
    [nama_lengkap, username, shfawal, totaltransaksi, shfakhir, catatan],
  );
  return <ShiftReports {...{ appid, reg, shfid, kl_nama, kl_logo }} figures={told} />;
};

const styles = StyleSheet.create({
  note: { minHeight: 88, textAlignVertical: 'top' },
  hint: { ...font.small, lineHeight: 20 },
  bold: { fontWeight: 'bold' },
});
