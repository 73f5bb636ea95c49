import { useApolloClient } from '@apollo/client/react';
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useLoaded } from '#/core/hooks/useLoaded';
import { PickButton } from '#/core/report/PickButton';
import { PickCard } from '#/core/report/PickCard';
import { ReportBody } from '#/core/report/ReportPage';
import type { Tenant } from '#/core/report/useTenant';
import { defaultWarehouse, loadWarehouses, type Warehouse } from '#/core/server/warehouses';
import { Button } from '#/core/ui/Button';
import { Empty, Failed } from '#/core/ui/Empty';
import { font, look } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';

type Choosable = { gudid: string; gudnama: string; guddefault?: Warehouse['guddefault'] };

type Found = { rows: Choosable[]; text?: string };

type Options = {
  /** Sent as `gudid` for all warehouses together. */
  all?: string;
  /** The server can't be asked. */
  failed: string;
  /** The tenant has no warehouse, which is a failure only when there is a text for it. */
  none?: string;
};

/** The tenant's warehouses, its default one chosen. `instead` stands in place of the report until they are known. */
export function useWarehouse(tenant: Tenant | undefined, { all = '', failed, none }: Options) {
  const client = useApolloClient();
  const [tries, setTries] = useState(1);
  const { affid = '', reg = '' } = tenant ?? {};
  const found = useLoaded(affid && reg && `${affid} ${tries}`, (): Promise<Found> =>
    loadWarehouses(client, { affid, reg }).then(
      (list) => ({ rows: list.map(({ gudid, ...row }) => ({ ...row, gudid: String(gudid) })) }),
      () => ({ rows: [], text: failed }),
    ),
  );
  const [picked, pick] = useState<{ from?: Found; one: Choosable }>();
  const rows = found?.rows ?? [];
  const active = picked && picked.from === found ? picked.one : defaultWarehouse(rows);
  const text = found?.text ?? none;
  let instead: ReactNode;
  if (!rows.length)
    instead = (
      <ReportBody>{!found ? <FullLoading /> : text ? <Failed title={text} onAgain={() => setTries(tries + 1)} /> : <Empty />}</ReportBody>
    );
  const choose = (one: Choosable) => pick({ from: found, one });
  return { gudid: active?.gudid, instead, warehouse: { entries: [...rows, { gudid: all, gudnama: 'Semua' }], active, choose } };
}

type Choice = ReturnType<typeof useWarehouse>['warehouse'];

/** Shows the warehouse and lets the user choose another. */
export const WarehouseButton = ({ entries, active, choose }: Choice) => (
  <PickButton
    label="Gudang"
    name={active?.gudnama ?? ''}
    content={(close) => (
      <PickCard
        title="Pilih Gudang"
        entries={entries}
        idOf={({ gudid }) => gudid}
        nameOf={({ gudnama }) => gudnama}
        active={active?.gudid}
        onClose={close}
        onPress={(entry) => {
          choose(entry);
          close();
        }}
      />
    )}
  />
);

/** The same under a label, with a button that hides it. */
export const WarehouseBox = (choice: Choice) => {
  const [open, setOpen] = useState(true);
  return (
    <View>
      <View style={styles.head}>
        <Text style={font.body}>Pilih Gudang </Text>
        <Button kind="quiet" place="row" text={open ? 'Sembunyikan' : 'Tampilkan'} onPress={() => setOpen(!open)} />
      </View>
      {open && <WarehouseButton {...choice} />}
    </View>
  );
};

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginHorizontal: look.margin },
});
