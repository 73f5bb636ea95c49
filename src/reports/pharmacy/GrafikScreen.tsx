import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { useAnswer } from '#/core/lists/useAnswer';
import type { ScreenProps } from '#/core/navigation/types';
import { PickSelect } from '#/core/report/PickSelect';
import type { Numeric } from '#/core/server/answer';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { look } from '#/core/ui/look';
import { MaintenanceView } from '#/core/ui/MaintenanceView';
import { FullLoading } from '#/core/ui/Progress';

import { qBestSellers, qPurchases, qRights, qSales, qSuppliers, qYears } from './graphDocuments';
import { GraphSection } from './GraphSection';

type Params = { affid?: string; reg?: string; gr_id?: string };
type Sum = { total: Numeric | null; tgl: string | null; bln: string | null; thn: string | null };

const sumPoint = ({ total, tgl, bln, thn }: Sum) => {
  const label = [tgl, bln, thn].flatMap((part) => (part ? `${part} ` : [])).join('');
  return { value: readAmount(total), label, marker: `${label}: Rp ${toCurrency(total, 2)}` };
};

const padded = (month: string) => month.padStart(2, '0');
const yearsOf = (rows: readonly ({ thn: string | null } | null)[] | null | undefined) => (rows ?? []).flatMap((row) => row?.thn ?? []);

/** Purchases, sales and best sellers as lines, each for those who may open its report. */
export const GrafikScreen = ({ navigation, route }: ScreenProps<Params>) => {
  const session = useSession('appid', 'reg', 'gr_id', 'app_jenis');
  const { affid = session?.appid, reg = session?.reg, gr_id = session?.gr_id } = route.params ?? {};
  const known = session && affid && reg ? { affid, reg, app_jenis: session.app_jenis } : undefined;
  const [supid, setSupid] = useState('');

  const rights = useAnswer(qRights, known && { input: { ...known, gr_id: gr_id ?? '' } });
  const suppliers = useAnswer(qSuppliers, known && { input: { affid: known.affid, reg: known.reg } });
  const years = useAnswer(qYears, known);
  const asked = [rights, suppliers, years];
  const again = () => asked.forEach(({ refresh }) => refresh());

  const texts = ['[MC0] Gagal mengambil data!', '[GSC0] Gagal mengambil data!', '[GTC0] Gagal mengambil data!'];
  const complete = rights.answer?.MenuGroupUser && suppliers.answer?.GrafikSuplier && years.answer?.GrafikTahun;
  let message = texts[asked.findIndex(({ state }) => state === 'failed')];
  if (asked.every(({ state }) => state === 'done') && !complete) message = 'Terjadi kesalahan saat load Grafik.';
  const may = (url: string) => rights.answer?.MenuGroupUser?.Items1?.some((row) => row?.mn_url === url);
  const [bought, sold] = [yearsOf(years.answer?.GrafikTahun?.tahunpembelian), yearsOf(years.answer?.GrafikTahun?.tahunpenjualan)];

  return (
    <View style={styles.page}>
      <HeaderCustom {...{ navigation }} title="Laporan Grafik" backButton menuButton light />
      {message ? (
        <MaintenanceView title="Peringatan" message={message}>
          <Button text="Reload" onPress={again} />
        </MaintenanceView>
      ) : !known || !complete ? (
        <FullLoading />
      ) : (
        <ScrollView keyboardShouldPersistTaps="handled">
          {may('/laporan-transaksi-pembelian-obat') && (
            <GraphSection
              title="Grafik Pembelian Obat"
              name="Pembelian Obat"
              query={qPurchases}
              inputOf={(period) => ({ affid: known.affid, reg: known.reg, supid, pembelian: true, ...period })}
              pointOf={sumPoint}
              years={bought}
              failed="koneksi gagal"
              heedsGak
            >
              <View style={styles.row}>
                <PickSelect
                  label="Supplier"
                  entries={[
                    { title: 'Semua Supplier', value: '' },
                    ...(suppliers.answer?.GrafikSuplier ?? []).map((row) => ({ title: row?.supnama ?? '', value: String(row?.supid) })),
                  ]}
                  value={supid}
                  onChange={({ value }) => setSupid(value)}
                />
              </View>
            </GraphSection>
          )}
          {may('/laporan-penjualan-obat') && (
            <GraphSection
              title="Grafik Penjualan Obat"
              name="Penjualan Obat"
              query={qSales}
              inputOf={(period) => ({ affid: known.affid, reg: known.reg, penjualan: true, ...period })}
              pointOf={sumPoint}
              years={sold}
              failed="Gagal mengambil data"
            />
          )}
          {may('/lap-obatlaris') && (
            <GraphSection
              title="Grafik Obat Terlaris"
              name="Obat Terlaris"
              query={qBestSellers}
              inputOf={({ bulanawal, bulanakhir, ...period }) => ({
                affid: known.affid,
                reg: known.reg,
                bln: '',
                terlaris: true,
                ...period,
                bulanawal: padded(bulanawal),
                bulanakhir: padded(bulanakhir),
              })}
              pointOf={({ total, nama }) => ({
                value: readAmount(total),
                label: nama ?? '',
                marker: `${nama}: ${toCurrency(total, 2)} `,
              })}
              years={sold}
              failed="koneksi gagal (grafik terlaris)"
            />
          )}
        </ScrollView>
      )}
    </View>
  );
};

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: look.white }, row: { flexDirection: 'row' } });
