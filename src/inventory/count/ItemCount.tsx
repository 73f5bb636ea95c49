import { useApolloClient } from '@apollo/client/react';
import { type RefObject, useEffect, useEffectEvent, useImperativeHandle, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { confirmed } from '#/core/device/alert';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, tellOfEarlier } from '#/core/hooks/useCreate';
import { PagedList } from '#/core/lists/PagedList';
import { byOffset, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { Navigation } from '#/core/navigation/types';
import type { Warehouse } from '#/core/server/warehouses';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { PickList } from '#/core/ui/dialog/PickList';
import { ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { warnAndWait } from '#/core/ui/dialog/scanning';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { Empty, Failed } from '#/core/ui/Empty';
import { ListRow } from '#/core/ui/ListRow';
import { FullLoading, ProgressDialog } from '#/core/ui/Progress';
import { snackError, snackHide, snackSuccess } from '#/core/ui/toast';
import { delBarCode, getCode, gudangSelect, openSearch, searchStatus, setBarCode, soAdvObj } from '#/inventory/stockOpname';

import { correctCounts, countedTwice, formatStok, keepCounts } from './batchRows';
import { BatchTables } from './BatchTables';
import { cekBarcode, type Found } from './documents';
import type { CountKind } from './kinds';
import { saveCount, type Who } from './save';
import { SearchPanel } from './SearchPanel';
import { type Table, useBatches } from './useBatches';

const recount = 'Stok obat berubah selama penghitungan, silakan hitung ulang.';

/** What the count of an item shares with its screen. */
export type OnScreen = Pick<Alerts, 'warn'> & {
  /** Asks before what was typed is given up. */
  leave: (go: () => void) => void;
  isChanged: RefObject<(() => boolean) | null>;
};

type Props = OnScreen & { kind: CountKind; who: Who; warehouses: Warehouse[]; navigation: Navigation };

/** Finds an item, shows its batches, and saves what was counted of them. */
export const ItemCount = ({ kind, who, warehouses, navigation, warn, leave, isChanged }: Props) => {
  const client = useApolloClient();
  const dispatch = useAppDispatch();
  const state = useAppSelector((all) => all.stokopnameReducer);
  const { gudangselect, barcode, getcode, opensearch, searchstatus, [kind.item]: item } = state;
  const warehouse = gudangselect.gudid ? gudangselect : warehouses.filter(({ guddefault }) => Number(guddefault) === 1).at(-1);
  const { gudid, gudnama } = warehouse ?? {};
  const showZero = state.cekBox[kind.box];
  const text = barcode[0]?.bc.trim() ?? '';

  // the app may have been closed since the last count: nobody would notice that another warehouse is counted
  const [picking, setPicking] = useState(warehouses.length > 1 && !gudangselect.gudid);
  /** Changes with each search: the same text can be searched for again. */
  const [changebarcode, setChangebarcode] = useState(true);
  const { appid: affid, reg } = who;
  const { obatjenis } = kind;
  const paged = usePagedQuery({
    query: cekBarcode,
    variables: { input: { affid, gudid, bc: [text || null], gudnama, changebarcode, obatjenis, limit: 10, offset: 0, reg } },
    rows: ({ stokOpnameBCbatch2: answer }) => {
      if (!answer) throw new Error('the answer is empty');
      return answer.Items;
    },
    next: byOffset(5),
  });
  const { status, errors } = paged.answer?.stokOpnameBCbatch2 ?? {};

  const { table, setTable, asked, getMsh, forget, edit, isChanged: isCounting } = useBatches(kind, who);
  useImperativeHandle(isChanged, () => isCounting);
  const count = async (found: Found, place = { gudid, showZero }) => {
    const batches = await getMsh(found, place);
    if (typeof batches !== 'object') return batches;
    for (const action of [kind.setItem(found), openSearch(false), searchStatus(false)]) dispatch(action);
    return batches;
  };
  const selectList = async (found: Found) => {
    const batches = await count(found);
    if (batches === 'none') warn(`Obat ${found.obatnama} tidak memiliki No Batch`);
    if (batches === 'failed') warn('Gagal mengambil data batch');
  };
  const choosing = status === 2 && opensearch && (getcode.bc ?? '').trim() === text;
  const countAgain = (place = { gudid, showZero }) => {
    // behind a list of other items, which stays
    if (asked.current) void (choosing ? getMsh : count)(asked.current, place);
  };

  const hit = status === 1 ? paged.rows[0] : undefined;
  // a hit on the item that is being counted keeps its counts
  const take = useEffectEvent((exact: Found) => {
    const isCounted = typeof table === 'object' || table === 'loading';
    if (!isCounted || exact.obatid !== asked.current?.obatid) leave(() => void count(exact));
  });
  useEffect(() => {
    if (hit) take(hit);
  }, [hit]);

  const search = (bc: string) => {
    if (table === 'loading') forget();
    setChangebarcode((now) => !now);
    dispatch(setBarCode([{ bc }]));
  };
  const onScanned = (bc: string) => {
    for (const action of [getCode({ bc }), openSearch(true)]) dispatch(action);
    search(bc);
  };
  useScannedCodes((code) => {
    if (searchstatus || !isCounting()) onScanned(code);
    else void warnAndWait(warn, `Stok nyata ${item.obatnama} belum diproses. Tekan Proses dulu, lalu pindai lagi.`);
  });
  const startOver = () => {
    forget();
    for (const action of [getCode({}), setBarCode([]), kind.setItem({}), openSearch(false), searchStatus(true)]) dispatch(action);
  };

  const send = ({ datamsh, dataGroupobat, sent }: Table) =>
    saveCount({ client, kind, who }, { item: asked.current!, batches: datamsh, rows: dataGroupobat, showZero, sent });
  const [save, gosubmit] = useAction(async (counted: Table) => {
    // what was said of the last item would stand over the end of this one
    snackHide();
    const { datamsh, dataGroupobat, sent } = counted;
    const outcome = await send(counted);
    const lasting = kind.toast;
    if (outcome.kind === 'saved') {
      startOver();
      return snackSuccess(outcome.message, { lasting });
    }
    if (outcome.kind === 'changed') {
      const now = asked.current && (await count(asked.current));
      // what was corrected since is a count of its own
      if (typeof now === 'object')
        setTable(outcome.arrived ? correctCounts(counted, now, sent!) : keepCounts(counted, now, sent !== undefined));
      // what was counted stays, and the next press finds the same
      if (now === 'failed') setTable({ datamsh, dataGroupobat, sent });
      return outcome.arrived ? void tellOfEarlier(dataGroupobat[0]!.obatnama ?? null) : warn(recount);
    }
    if (outcome.kind === 'unanswered') {
      setTable({ datamsh, dataGroupobat, sent: dataGroupobat });
      return warn(`Proses gagal. ${maybeSaved}`);
    }
    return outcome.kind === 'refused' ? snackError(outcome.message, { lasting }) : warn(outcome.message);
  });

  const handleSubmit2 = async (counted: Table) => {
    // a button takes no focus away: the last count may not have its form yet
    const dataGroupobat = counted.dataGroupobat.map((row) => ({ ...row, stoknyata: formatStok(row.stoknyata) }));
    const open = new Set(dataGroupobat.filter(({ stoknyata }) => !stoknyata).map(({ mshnobatch }) => mshnobatch));
    if (open.size) return warn(`Kolom Stok Nyata tidak boleh kosong ( ${[...open].join(', ')} )`);
    // counts may begin with 0: an impatient tap would take the whole stock off
    const untouched = !isCounting() && `Stok nyata ${item.obatnama} belum diisi. Catat semuanya sebagai 0?`;
    const twice = countedTwice(dataGroupobat)?.mshnobatch;
    const question =
      untouched || (twice && `Jumlah yang sama diisi di dua kartu batch ${twice}. Apakah isi rak memang dua kali jumlah itu?`);
    return (!question || (await confirmed('', question))) && save({ ...counted, dataGroupobat });
  };

  const content = () => {
    if (paged.state === 'loading' || table === 'loading') return <FullLoading />;
    if (paged.state === 'failed') return <Failed onAgain={paged.refresh} />;
    if (choosing) {
      return (
        <PagedList
          paged={paged}
          keyOf={({ obatid }) => String(obatid)}
          renderItem={(found) => <FoundRow item={found} onPress={() => leave(() => void selectList(found))} />}
          texts={{ end: 'Sudah tidak ada data' }}
        />
      );
    }
    if (status !== 1 && status !== 2) return <Empty title={errors?.[0]?.message ?? 'StokOpname'} />;
    if (table === 'failed') return <Failed title="Gagal mengambil data batch" onAgain={() => countAgain()} />;
    if (table === 'none') return <Empty title="Sudah tidak ada data ...." />;
    return table && <BatchTables {...{ item, table, edit, warn, gosubmit }} onSave={() => void handleSubmit2(table)} />;
  };
  return (
    <View style={styles.page}>
      {searchstatus ? (
        <SearchPanel
          {...{ navigation, showZero }}
          chosen={warehouse}
          onWarehouse={() => setPicking(true)}
          onShowZero={(value) =>
            leave(() => {
              dispatch(soAdvObj({ objek: 'cekBox', key: kind.box, value }));
              countAgain({ gudid, showZero: value });
            })
          }
          // what was found stays, under the finger that has left the search
          onSearch={(bc) => (bc.trim() !== text || !paged.rows.length) && search(bc)}
          onScanned={onScanned}
          onClear={() => leave(startOver)}
        />
      ) : (
        <Button kind="quiet" icon="search" text="Cari obat lain" onPress={() => dispatch(searchStatus(true))} />
      )}
      <View style={styles.page}>{content()}</View>
      <ProgressDialog visible={gosubmit} message="Loading" codes="later" onHidden={() => !table && dispatch(delBarCode())} />
      {/* stays open when the batches come, which hide the search */}
      <PickList
        isVisible={picking}
        closeModal={() => {
          setPicking(false);
          // it isn't asked for again
          if (warehouse) dispatch(gudangSelect(warehouse));
        }}
        title="Pilih Gudang"
        data={warehouses}
        nameOf={(one) => one.gudnama}
        isCurrent={(one) => String(one.gudid) === String(gudid)}
        onPick={(chosen) => {
          setPicking(false);
          leave(() => {
            dispatch(gudangSelect(chosen));
            countAgain({ gudid: chosen.gudid, showZero });
          });
        }}
      />
      <ReadyForCodes />
    </View>
  );
};

const FoundRow = ({ item, onPress }: { item: Found; onPress: () => void }) => (
  <ListRow
    name={item.obatnama ?? ' - '}
    facts={[
      `Kode : ${item.obatkode}`,
      `Barcode : ${item.sodbarcode1 || '-'}`,
      `Satuan : ${item.sonama1 ?? ' - '}`,
      `Kategori : ${item.katonama ?? ' - '}`,
      `Golongan : ${item.golonama ?? ' - '}`,
    ]}
    label={`Pilih ${item.obatnama}`}
    onPress={onPress}
  />
);

const styles = StyleSheet.create({ page: { flex: 1 } });
