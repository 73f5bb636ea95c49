import { useApolloClient } from '@apollo/client/react';
import { useRef, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import { useAction } from '#/core/hooks/useAction';
import { getIdentitas } from '#/core/session/identity';
import { FieldList, type FieldListHandle } from '#/core/ui/form/FieldList';
import { FormPage } from '#/core/ui/form/FormPage';

import { transaksiDokterReg } from './documents';
import { doctorErrors, doctorFields, doctorModel, emptyDoctor, type NewDoctor } from './newDoctor';
import type { PageProps } from './page';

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

  const [save, saving] = useAction(async () => {
    setTried(true);
    if (wrong) return list.current?.focus(Object.keys(wrong)[0] as keyof NewDoctor);
    const { appid: affid, uid, reg, domain, kl_id, app_jenis: jenis } = await getIdentitas();
    const input = { affid, uid: Number(uid), reg, domain, kl_id, jenis, model: doctorModel(formDokter) };
    // the failure is not logged: it may hold the typed password
    const answer = await client.mutate({ mutation: transaksiDokterReg, variables: { input }, fetchPolicy: 'no-cache' }).then(
      ({ data }) => data?.TransaksiDokterRegV2,
      () => undefined,
    );
    if (answer?.status === 0) return systemAlert('', answer.data?.message || failed);
    if (answer?.status !== 1 || !answer.data?.dokid) return systemAlert('', failed);
    return onAdded({ dokid: answer.data.dokid, doknama: formDokter.nama, dokspesialis: formDokter.spesialis });
  });

  return (
    <FormPage {...page} title="Tambah Dokter" saving={saving} onSave={() => void save()}>
      <FieldList
        ref={list}
        fields={doctorFields}
        values={formDokter}
        errors={tried ? wrong : undefined}
        onChange={(name, value) => setForm((now) => ({ ...now, [name]: value }))}
      />
    </FormPage>
  );
};
