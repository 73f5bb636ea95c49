import { useState } from 'react';

import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { ProgressDialog } from '#/core/ui/Progress';
import { apiPencarianPo, apiPilihPo, usePurchaseAction } from '#/purchasing/api';
import { fixed2 } from '#/purchasing/arithmetic';
import type { Order } from '#/purchasing/lines';
import { fillFromOrder } from '#/purchasing/state';
import { replacing, yesNo } from '#/purchasing/useSaving';

import { FindPage, PickRow, useFind } from './FindPage';

/** Fills the purchase from one of the outlet's orders. */
export const OrderScreen = ({ navigation }: ScreenProps) => {
  const dispatch = useAppDispatch();
  const { ask, alerts } = useAlerts();
  const { pemHeader, cart } = useAppSelector((state) => state.pembelianReducer);
  const [text, setText] = useState(pemHeader.pono);
  const find = useFind(apiPencarianPo, text);
  const [pick, picking] = usePurchaseAction(async (poid: Order['data_po']['poid']) => {
    const order = await apiPilihPo(poid);
    const validateUbahObat = () => {
      dispatch(fillFromOrder(order, fixed2));
      navigation.goBack();
    };
    if (cart.length) ask({ ...replacing('PO'), ...yesNo }, validateUbahObat);
    else validateUbahObat();
  });
  return (
    <FindPage
      navigation={navigation}
      find={find}
      hint="Ketik No. PO/Supplier/Keterangan"
      text={text}
      onType={setText}
      period
      failed="Proses pencarian PO gagal"
      keyOf={({ poid }) => String(poid)}
      renderItem={({ poid, pono, tgl, time, supnama, poket }) => (
        <PickRow name={`${tgl} ${time}`} facts={[pono, supnama, poket]} onPick={() => void pick(poid)} />
      )}
    >
      <ProgressDialog visible={picking} message="Loading..." />
      {alerts}
    </FindPage>
  );
};
