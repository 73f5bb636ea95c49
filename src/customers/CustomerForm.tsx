import type { ApolloClient } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { confirmed, systemAlert } from '#/core/device/alert';
import { tglDashymd_HMS } from '#/core/format/dates';
import { dialled } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, tellOfEarlier, useCreate } from '#/core/hooks/useCreate';
import { getDataCustom } from '#/core/server/customFeatures';
import { customFeature } from '#/core/server/featureNames';
import { answerOf } from '#/core/server/graphAnswer';
import { getIdentitas } from '#/core/session/identity';
import { onSessionChanged } from '#/core/session/session';
import { FieldList, type FieldListHandle } from '#/core/ui/form/FieldList';
import { FormPage } from '#/core/ui/form/FormPage';

import { customRM, qListPasien, transaksiPasienReg } from './documents';
import {
  agedAs,
  bornOn,
  customerErrors,
  customerFields,
  customerModel,
  emptyCustomer,
  isSameCustomer,
  isSamePerson,
  type Model,
  type NewCustomer,
} from './newCustomer';
import { noId, type PageProps } from './page';

const failed =
  'Terjadi kesalahan saat registrasi data pasien. Jika anda merasa ini adalah kesalahan sistem, silakan menghubungi Tim Support Ravika.';

const noNumber = { loading: false, known: false, defaultPasrm: '', customRmstatus: false };

/** The number that the server proposes for the record, and whether the tenant numbers its records itself. */
async function askNumber(client: ApolloClient): Promise<typeof noNumber> {
  const [{ appid: affid, kl_id, reg }, features] = await Promise.all([getIdentitas(), getDataCustom({ client })]);
  const listCustom = features.map(({ cst_id }) => ({ cst_id: Number(cst_id) }));
  const input = { affid, kl_id, url: 'pasien', tgl: tglDashymd_HMS(new Date()), statusbatch: true, reg, listCustom };
  const { data } = await client.query({ query: customRM, variables: { input }, fetchPolicy: 'no-cache' });
  const { defaultPasrm, customRmstatus } = data!.cekCustomrm!;
  return { ...noNumber, known: true, defaultPasrm: defaultPasrm ?? '', customRmstatus: Number(customRmstatus) === 1 };
}

const proposeNumber = (client: ApolloClient) =>
  askNumber(client).catch((error: Error) => {
    console.log('record number:', error.message);
    return noNumber;
  });

/** What each form has sent of a new customer without an answer: whoever leaves it may type the customer in again. */
const unanswered = new Set<Model[]>();
onSessionChanged(() => unanswered.clear());

type AddedCustomer = { pasid: number; pasnama: string; pastelp: string; label: string };

type Props = PageProps & { onAdded: (customer: AddedCustomer) => void };

/** A new customer. */
export const CustomerForm = ({ onAdded, ...page }: Props) => {
  const client = useApolloClient();
  const list = useRef<FieldListHandle<keyof NewCustomer>>(null);
  const [formPasien, setForm] = useState(emptyCustomer);
  const wrong = customerErrors(formPasien);
  /** From the first try on, what is wrong is told as long as it is. */
  const [tried, setTried] = useState(false);
  const [number, setNumber] = useState({ ...noNumber, loading: true });
  const change = (part: Partial<NewCustomer>) => setForm((now) => ({ ...now, ...part }));

  const fillNumber = async () => {
    const proposed = await proposeNumber(client);
    setNumber(proposed);
    // whoever was faster than the server keeps the number they typed
    setForm((now) => ({ ...now, norm: now.norm === number.defaultPasrm ? proposed.defaultPasrm : now.norm }));
  };
  const begin = useEffectEvent(fillNumber);
  useEffect(() => void begin(), []);

  const [tries] = useState<Model[]>([]);
  const [earlier] = useState(() => new Set([...unanswered].filter((form) => form.length)));
  const [ask, asked] = useAction(confirmed);
  /** What an earlier form has sent of the same customer is this one's. */
  const takeOver = async (model: Model) => {
    for (const form of earlier) {
      const last = form.at(-1)!;
      const isSame = isSamePerson(last, model);
      if (isSame === false) continue;
      earlier.delete(form);
      const who = `Pelanggan ${last.pasnama} dengan No. RM ${last.pasrm}`;
      const question = `${who} mungkin sudah tersimpan sebelumnya. Apakah ini orang yang sama?`;
      if (!isSame && !(await ask('Peringatan', question, ['Tidak', 'Ya']))) continue;
      unanswered.delete(form);
      tries.push(...form);
    }
    unanswered.add(tries);
  };

  const create = useCreate();
  const [save, saving] = useAction(async () => {
    setTried(true);
    if (wrong) return list.current?.focus(Object.keys(wrong)[0] as keyof NewCustomer);
    const { appid: affid, kl_id, reg, uid } = await getIdentitas();
    // many people share a name: after a lost answer the number tells this one from them
    const numbering = number.known ? number : await proposeNumber(client);
    setNumber(numbering);
    const model = customerModel(formPasien, numbering.defaultPasrm);
    const input = {
      uid: Number(uid),
      affid,
      reg,
      model,
      customrm: numbering.customRmstatus ? JSON.stringify([{ [customFeature.ownRecordNumbers]: kl_id }]) : '',
    };
    const customersLike = async (tried: Model[]) => {
      const found = [];
      // the list is searched by names, phone numbers and addresses, not by record numbers
      for (const cari of new Set(tried.map(({ pasnama }) => pasnama))) {
        const limit = 200;
        // a short name stands in many others, and in addresses
        for (let offset = 0, more = true; more; offset += limit) {
          const asked = { affid, reg, cari, limit, offset };
          const { data } = await client.query({ query: qListPasien, variables: { input: asked }, fetchPolicy: 'no-cache' });
          const rows = data!.TransaksiPasienList!;
          more = rows.length === limit;
          found.push(...rows.flatMap((row) => (row && tried.some((one) => isSameCustomer(one, row)) ? row : [])));
        }
      }
      return found;
    };
    let customer: { pasid: number | null; pasnama: string | null; label: string | null; pastelp?: string | null } | null | undefined;
    const look = async (tried: Model[], others: readonly number[]) =>
      (customer = (await customersLike(tried)).find(({ pasid }) => !others.includes(pasid!)));
    // without a number of its own a namesake's record looks the same
    const others = model.pasrm ? undefined : async () => (await customersLike([model])).map(({ pasid }) => pasid!);
    const make = async () => {
      const request = client.mutate({ mutation: transaksiPasienReg, variables: { input }, fetchPolicy: 'no-cache' });
      const made = await answerOf(request, 'Transaksipasienregrm');
      return made.kind === 'done' && !made.data.data?.pasid ? noId : made;
    };
    await takeOver(model);
    const answer = await create({ entry: model, left: tries, others, look, make, correct: ({ pasnama }) => tellOfEarlier(pasnama) });
    if (answer.kind === 'refused') {
      // a colleague may have used the proposed number
      await fillNumber();
      return systemAlert('', answer.data?.data?.message || failed);
    }
    if (answer.kind === 'done') unanswered.delete(tries);
    else if (model.pasrm) tries.push(model);
    customer ??= answer.kind === 'done' ? answer.data?.data : undefined;
    if (!customer?.pasid) return systemAlert('', `${failed}\n${maybeSaved}`);
    const { pasid, pasnama, pastelp = formPasien.notelp, label } = customer;
    return onAdded({ pasid, pasnama: pasnama ?? '', pastelp: pastelp ?? '', label: label ?? '' });
  });

  const type = (name: keyof NewCustomer, text: string) => {
    if (name === 'tgllahir') change(bornOn(text));
    else change({ [name]: name === 'notelp' ? dialled(text) : text });
  };
  const fields = customerFields.map((field) =>
    field.name === 'norm' && number.loading ? { ...field, placeholder: 'Sedang mendapatkan No. RM Pasien...' } : field,
  );
  return (
    <FormPage {...page} title="Tambah Pelanggan" saving={saving && !asked} loading={number.loading} onSave={() => void save()}>
      <FieldList
        ref={list}
        fields={fields}
        values={formPasien}
        errors={tried ? wrong : undefined}
        selectTextOnFocus
        onChange={type}
        onLeave={(name) => name === 'umur' && change({ tgllahir: agedAs(formPasien) })}
      />
    </FormPage>
  );
};
