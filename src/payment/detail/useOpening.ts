import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import { useLoaded } from '#/core/hooks/useLoaded';
import { type BankAccount, loadQrisSettings, loadSettings } from '#/sale/settings';
import { indexState } from '#/sale/state';

type QrisSettings = Awaited<ReturnType<typeof loadQrisSettings>>;

/** Loads what the screen needs. Without the tenant's QRIS settings nobody pays here. */
export function useOpening({ onFailure }: { onFailure: () => void }) {
  const client = useApolloClient();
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
  const open = useEffectEvent(cekQrisAktif);
  useEffect(() => void open(), []);

  const loadPengaturanXBank = async (): Promise<BankAccount[]> => (await loadSettings({ client })).listBank;
  // without them nobody pays by card: they are asked for until they come
  const listBank = useLoaded('always', loadPengaturanXBank, 10_000) ?? [];
  return { listBank, qris, loadingPembayaran };
}
