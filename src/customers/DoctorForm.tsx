import { useApolloClient } from '@apollo/client/react';
import { useRef, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import { isSameText } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, tellOfEarlier, useCreate } from '#/core/hooks/useCreate';
import { answerOf } from '#/core/server/graphAnswer';
import { getIdentitas } from '#/core/session/identity';
import { FieldList, type FieldListHandle } from '#/core/ui/form/FieldList';
import { FormPage } from '#/core/ui/form/FormPage';

import { qListDokter, transaksiDokterReg } from './documents';
import { doctorErrors, doctorFields, doctorModel, emptyDoctor, type NewDoctor } from './newDoctor';
import { noId, type PageProps } from './page';

const failed =
  'Terjadi kesalahan saat registrasi data dokter. Jika anda merasa ini adalah kesalahan sistem, silakan menghubungi Tim Support Ravika.';

type AddedDoctor = { dokid: number; doknama: string; dokspesialis: string };

type Props = PageProps & { onAdded: (doctor: AddedDoctor) => void };

/** A new doctor, with or without a login of their own. */
export const DoctorForm = ({ onAdded, ...page }: Props) => {
  const client = useApolloClient();
  const list = useRef<FieldListHandle<keyof NewDoctor>>(null);
  const [formDokter, setForm] = useState(emptyDoctor);
  const wrong = doctorErrors(formDokter);
  /** From the first try on, what is wrong is told as long as it is. */
  const [tried, setTried] = useState(false);

  const create = useCreate();
  const [save, saving] = useAction(async () => {
    setTried(true);
    if (wrong) return list.current?.focus(Object.keys(wrong)[0] as keyof NewDoctor);
    const { appid: affid, uid, reg, domain, kl_id, app_jenis: jenis } = await getIdentitas();
    const model = doctorModel(formDokter);
    const input = { affid, uid: Number(uid), reg, domain, kl_id, jenis, model };
    /** All with this name and speciality. */
    const doctorsLike = async ({ doknama, dokspesialis }: typeof model): Promise<AddedDoctor[]> => {
      const asked = { affid, reg, cari: doknama, limit: 200, offset: 0 };
      const { data } = await client.query({ query: qListDokter, variables: { input: asked }, fetchPolicy: 'no-cache' });
      return data!
        .TransaksiDokterList!.map((row) => ({ dokid: row?.dokid ?? 0, doknama: row?.doknama ?? '', dokspesialis: row?.dokspesialis ?? '' }))
        .filter((one) => one.dokid && isSameText(doknama, one.doknama) && isSameText(dokspesialis, one.dokspesialis));
    };
    let found: AddedDoctor | undefined;
    const look = async (tried: (typeof model)[], others: readonly number[]) => {
      const there = (await Promise.all(tried.map(doctorsLike))).flat();
      return (found = there.find(({ dokid }) => !others.includes(dokid)));
    };
    // who was there already has no such login
    const others = model.username ? async () => (await doctorsLike(model)).map(({ dokid }) => dokid) : undefined;
    // the failure is not logged: it may hold the typed password
    const make = async () => {
      const request = client.mutate({ mutation: transaksiDokterReg, variables: { input }, fetchPolicy: 'no-cache' });
      const made = await answerOf(request, 'TransaksiDokterRegV2');
      return made.kind === 'done' && !made.data.data?.dokid ? noId : made;
    };
    const answer = await create({ entry: model, others, look, make, correct: ({ doknama }) => tellOfEarlier(doknama) });
    if (answer.kind === 'refused') return systemAlert('', answer.data?.data?.message || failed);
    if (found) return onAdded(found);
    const dokid = answer.kind === 'done' && answer.data?.data?.dokid;
    if (!dokid) return systemAlert('', `${failed}\n${maybeSaved}`);
    return onAdded({ dokid, doknama: model.doknama, dokspesialis: formDokter.spesialis });
  });

  return (
    <FormPage {...page} title="Tambah Dokter" saving={saving} onSave={() => void save()}>
      <FieldList
        ref={list}
        fields={doctorFields}
        values={formDokter}
        errors={tried ? wrong : undefined}
        selectTextOnFocus
        onChange={(name, value) => setForm((now) => ({ ...now, [name]: value }))}
      />
    </FormPage>
  );
};
