import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import { useAppDispatch } from '#/core/store/hooks';
import { getDataCustom, getLocaldataSetting } from '#/sale/opening';
import { type BankAccount, loadQrisSettings } from '#/sale/settings';
import { indexState } from '#/sale/state';

type QrisSettings = Awaited<ReturnType<typeof loadQrisSettings>>;

/** Loads what the screen needs. `onTax` gets the tenant's tax rate; without its QRIS settings nobody pays here. */
export function useOpening({ onTax, onFailure }: { onTax: (rate: string) => void; onFailure: () => void }) {
  const client = useApolloClient();
  const dispatch = useAppDispatch();
  const [listBank, setListBank] = useState<BankAccount[]>([]);
  const [qris, setQris] = useState<QrisSettings>(indexState);
  const [loadingPembayaran, setLoadingPembayaran] = useState(true);

  const cekQrisAktif = async () => {
    try {
      setQris(await loadQrisSettings({ client }));
      setLoadingPembayaran(false);
    } catch (error) {
      console.log('QRIS settings:', (error as Error).message);
      setLoadingPembayaran(false);
      const failed = (kode: string, onPress: () => void) =>
        systemAlert('', `Proses gagal saat cek pengaturan!. Kode:${kode}`, [{ text: 'OK', onPress }]);
      failed('0909', () => failed('0911', onFailure));
    }
  };
  const loadPengaturanXBank = async () => {
    const found = await dispatch(getLocaldataSetting({ client }));
    if (found) setListBank(found.listBank);
    if (found?.stgApp) onTax(String(found.stgApp.stgppn));
  };
  const open = useEffectEvent(() => {
    void loadPengaturanXBank();
    void cekQrisAktif();
    void dispatch(getDataCustom({ client }));
  });
  useEffect(() => open(), []);

  return { listBank, qris, loadingPembayaran };
}
