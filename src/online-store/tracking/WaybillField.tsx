import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { empty, noAnswer } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { Button } from '#/core/ui/Button';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { Field } from '#/core/ui/form/Field';
import { ProgressDialog } from '#/core/ui/Progress';

import { askWaybill, courierCode } from './services';

type Props = {
  order: { pjnofaktur: string | null; pjstatus: number | null; pjnoresi: string | null; kurir: string | null };
  editable: boolean;
  /** The address that it is saved at. */
  url: string;
  warn: Alerts['warn'];
  /** Reads the order again. */
  reload: () => void;
};

/** The waybill of an order that an outside courier brings. Only one that the courier knows is saved. */
export const WaybillField = ({ order, editable, url, warn, reload }: Props) => {
  const saved = order.pjnoresi ?? '';
  const [typed, setTyped] = useState<string>();
  const resi = typed ?? saved;
  const [simpanResi, saving] = useAction(async () => {
    if (empty(resi)) return warn('Harap isi no resi terlebih dahulu.', { title: 'No. Resi Kosong' });
    const known = await askWaybill(resi, order.kurir);
    if (known.kind === 'refused') return warn(known.message, { title: 'No Resi Tidak Valid' });
    if (known.kind === 'failed') return warn(noAnswer, { title: 'Terjadi Kesalahan' });
    const { appid, uid } = await readSession('appid', 'uid');
    const answer = await postForm(url, {
      a: appid,
      faktur: order.pjnofaktur,
      resi,
      kurir: courierCode(order.kurir),
      uid,
      resiOld: saved,
      pjstatus: order.pjstatus,
    });
    reload();
    if (answer.kind === 'done') return warn('No. resi telah berhasil di update.', { title: 'Berhasil' });
    if (answer.kind === 'failed') return warn(noAnswer, { title: 'Terjadi Kesalahan' });
    if (String(answer.status) === '0') return warn(answer.message, { title: 'Gagal' });
    warn('Terjadi kesalahan saat update no resi.', { title: 'Terjadi Kesalahan' });
  });
  return (
    <View style={styles.row}>
      <Field
        title="No. Resi"
        placeholder="Input no. resi"
        value={resi}
        readOnly={!editable}
        autoCapitalize="characters"
        autoCorrect={false}
        selectTextOnFocus
        containerStyle={styles.grow}
        // one that is copied or scanned may bring a blank, which nobody sees
        onChangeText={(text) => setTyped(text.trim())}
      />
      {editable && <Button kind="go" text="Simpan" disabled={resi === saved} onPress={() => void simpanResi()} />}
      <ProgressDialog visible={saving} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center', gap: 8 }, grow: { flex: 1 } });
