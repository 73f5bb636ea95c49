import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { joinUrl, postForm } from '#/core/server/post';
import { BASE_API_PENJUALAN } from '#/core/stage/config';
import { Button } from '#/core/ui/Button';
import { Toggle } from '#/core/ui/form/Toggle';
import { font, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackError } from '#/core/ui/toast';

type Status = 'not offered' | 'open' | 'closed';
const statuses: Record<number, Status> = { 0: 'not offered', 1: 'open', 2: 'closed' };
const numbers = { open: 1, closed: 2 };

const post = <T,>(path: string, fields: object) => postForm<T>(joinUrl(BASE_API_PENJUALAN(), path), fields, { done: 'any' });

/** Nothing when it can't be had. */
async function readStatus(appid: string): Promise<Status | undefined> {
  const answer = await post<{ stgstatustoko?: number | string | null }>('mob-jadwal-operasional/load-jadwal', {
    appid,
    limit: 5,
    offset: 0,
  });
  return answer.kind === 'done' && typeof answer.data === 'object' ? statuses[Number(answer.data?.stgstatustoko ?? 0)] : undefined;
}

/** Opens and closes the shop on the marketplace. It shows only what the server says. */
export const ShopSwitch = ({ appid, reg, uid }: Record<'appid' | 'reg' | 'uid', string>) => {
  const [status, setStatus] = useState<Status | 'loading' | 'unknown'>('loading');
  /** Whoever could turn it still can: a busy server says 0, too. */
  const offered = useRef(false);
  // one at a time: a late answer can't write over a newer one
  const [ask, asking] = useAction(async (wanted?: 'open' | 'closed') => {
    if (wanted) await post('mob-jadwal-operasional/update-status-toko', { appid, statustoko: numbers[wanted], reg, uid });
    const found = await readStatus(appid);
    const now = found === 'not offered' && offered.current ? undefined : found;
    offered.current ||= now === 'open' || now === 'closed';
    // also without an answer it may have been done
    setStatus(now ?? 'unknown');
    if (wanted && now !== wanted) snackError('Terjadi kesalahan pada server.');
  });
  useEffect(() => void ask(), [ask]);
  if (status === 'loading' || status === 'not offered') return null;
  return (
    <View style={styles.card}>
      <View style={styles.texts}>
        <Text style={font.small}>Status Operasional Apotek / Klinik</Text>
        {status === 'unknown' ? (
          <Text style={font.body}>Gagal memuat data</Text>
        ) : (
          <Text style={[font.title, { color: status === 'open' ? look.go : look.danger }]}>{status === 'open' ? 'BUKA' : 'TUTUP'}</Text>
        )}
      </View>
      {status === 'unknown' ? (
        <Button text="Coba lagi" icon="redo" place="row" busy={asking} onPress={() => void ask()} />
      ) : (
        <Toggle
          aria-label="Status Operasional Apotek / Klinik"
          value={status === 'open'}
          onValueChange={(on) => void ask(on ? 'open' : 'closed')}
        />
      )}
      <ProgressDialog visible={asking && status !== 'unknown'} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    margin: look.margin,
    padding: 16,
    borderWidth: 1,
    borderColor: look.line,
    borderRadius: look.cardRadius,
    backgroundColor: look.white,
  },
  texts: { flex: 1, gap: 2 },
});
