import { useQuery } from '@apollo/client/react';
import { useEffect } from 'react';
import { View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { outletOf } from '#/core/session/outlet';
import { useSession } from '#/core/session/useSession';
import { useAppDispatch } from '#/core/store/hooks';
import { getLocalData } from '#/core/store/localData';
import { fullPage } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';

import { CloseShift } from './CloseShift';
import { getShift } from './documents';
import { OpenShift } from './OpenShift';
import { ShiftFailed } from './ShiftPage';

function useCashier() {
  const session = useSession('appid', 'reg', 'uid', 'username', 'nama_lengkap', 'app_jenis', 'kl_logo', 'kl_nama', 'apt_logo', 'apt_nama');
  if (!session) return undefined;
  const { name, logo } = outletOf(session);
  return { ...session, kl_nama: name, kl_logo: logo };
}

/** Who opens or closes the shift, and the outlet as the reports name it. */
export type Cashier = NonNullable<ReturnType<typeof useCashier>>;

export type ShiftProps = ScreenProps<{ routemenu?: string }> & { cashier: Cashier };

/** A cashier without a shift opens one, a cashier with one closes it. */
export const ShiftScreen = (props: Omit<ShiftProps, 'cashier'>) => {
  const dispatch = useAppDispatch();
  const cashier = useCashier();
  useEffect(() => {
    dispatch(getLocalData());
  }, [dispatch]);
  return <View style={fullPage}>{cashier ? <Shift {...props} cashier={cashier} /> : <ProgressDialog visible version={2} />}</View>;
};

const Shift = (props: ShiftProps) => {
  const { navigation, cashier } = props;
  const { appid: a, uid, reg } = cashier;
  const { data, loading, error, refetch } = useQuery(getShift, {
    variables: { input: { a, id: Number(uid), reg } },
    fetchPolicy: 'no-cache',
    notifyOnNetworkStatusChange: true,
  });
  const again = () => void refetch();
  if (loading) return <ProgressDialog visible version={2} />;
  if (error) return <ShiftFailed navigation={navigation} text="Terjadi kesalahan saat mengambil data shift." onAgain={again} />;
  const status = data?.getShift?.status;
  const record = data?.getShift?.data?.[0];
  if (!data?.getShift || (status === 1 && !record))
    return <ShiftFailed navigation={navigation} text="Terjadi kesalahan saat mengambil data shift!" onAgain={again} />;
  if (status === 1 && record) return <CloseShift {...props} record={record} />;
  return <OpenShift {...props} title={status === 0 ? 'Buka Shift' : 'Tutup Shift'} />;
};
