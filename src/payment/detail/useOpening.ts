import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import { type BankAccount, loadQrisSettings, loadSettings } from '#/sale/settings';
import { indexState } from '#/sale/state';

type QrisSettings = Awaited<ReturnType<typeof loadQrisSettings>>;

/** Loads what the screen needs. Without the tenant's QRIS settings nobody pays here. */
export function useOpening({ onFailure }: { onFailure: () => void }) {
  const client = useApolloClient();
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
  const loadPengaturanXBank = () =>
    loadSettings({ client }).then(
      (found) => setListBank(found.listBank),
      (error: Error) => console.log('bank accounts:', error.message),
    );
  const open = useEffectEvent(() => {
    void loadPengaturanXBank();
    void cekQrisAktif();
  });
  useEffect(() => open(), []);

  return { listBank, qris, loadingPembayaran };
}
