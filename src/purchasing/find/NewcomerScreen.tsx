import { useEffect, useEffectEvent, useState } from 'react';
import { Keyboard } from 'react-native';
import { useStore } from 'react-redux';

import { systemAlert } from '#/core/device/alert';
import { maybeSaved, tellOfEarlier, useCreate } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { FieldList, type FormField } from '#/core/ui/form/FieldList';
import { FormPage } from '#/core/ui/form/FormPage';
import { apiGetKode, apiTambahGudang, apiTambahSupplier, type Newcomer, NotDone, usePurchaseAction } from '#/purchasing/api';
import type { PurchaseContext } from '#/purchasing/purchase';
import { loadContext, setPurchase } from '#/purchasing/state';
import { yesNo } from '#/purchasing/useSaving';

const text = (name: string, label: string): FormField<string> => ({ name, label, autoCapitalize: 'none' });
const number = (name: string, label: string): FormField<string> => ({ name, label, inputMode: 'numeric' });

/** Both begin with a code, which is proposed, and a name, which they need. */
const kinds = {
  supplier: {
    word: 'Supplier',
    inQuestion: 'Supplier',
    fields: [
      text('supkode', 'Kode'),
      text('supnama', 'Nama'),
      text('supalamat', 'Alamat'),
      text('supkota', 'Kota'),
      number('suptelp', 'Telepon'),
      number('suphp', 'No. Hp'),
      number('supnorek', 'No. Rekening'),
      number('supnpwp', 'NPWP'),
    ],
    create: apiTambahSupplier,
    names: ({ data_supplier }: PurchaseContext) => data_supplier?.map(({ supnama }) => supnama),
    forget: { data_supplier: undefined },
  },
  gudang: {
    word: 'Gudang',
    inQuestion: 'gudang',
    fields: [
      text('gudkode', 'Kode'),
      text('gudnama', 'Nama'),
      text('gudalamat', 'Alamat'),
      text('gudkota', 'Kota'),
      number('gudtelp', 'Telepon'),
      number('gudhp', 'No. Hp'),
    ],
    create: apiTambahGudang,
    names: ({ data_gudang }: PurchaseContext) => data_gudang?.map(({ gudnama }) => gudnama),
    forget: { data_gudang: undefined },
  },
};

const noName = 'Nama tidak boleh kosong';

const NewcomerScreen = ({ navigation, kind }: ScreenProps & { kind: Newcomer }) => {
  const { word, inQuestion, fields, create, names, forget } = kinds[kind];
  const [code, name] = [fields[0]!.name, fields[1]!.name];
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const { warn, ask, alerts } = useAlerts();
  const [values, setValues] = useState<Record<string, string>>(() => Object.fromEntries(fields.map((field) => [field.name, ''])));
  const [error, setError] = useState('');
  const checkName = () => {
    setError(values[name]!.trim() ? '' : noName);
    return values[name]!.trim() !== '';
  };

  const [propose, proposing] = usePurchaseAction(async () => {
    const proposed = await apiGetKode(kind);
    setValues((now) => ({ ...now, [code]: now[code] || proposed }));
  });
  const begin = useEffectEvent(propose);
  useEffect(() => void begin(), []);

  const context = () => store.getState().pembelianReducer.pemDetail;
  const [before] = useState(context);
  const createOnce = useCreate();
  const [save, saving] = usePurchaseAction(async () => {
    // a second one without a code would be refused
    const coded = { ...values, [code]: values[code] || (await apiGetKode(kind).catch(() => '')) };
    // keyboards put a blank behind a word, and "PT A " would be another name
    const entry = Object.fromEntries(Object.entries(coded).map(([field, value]) => [field, value.trim()]));
    setValues(entry);
    const count = (known: PurchaseContext, wanted: string) => (names(known) ?? []).filter((one) => one === wanted).length;
    // what was told of an earlier try isn't followed by a word that seems to be about this one
    let told = false;
    const answer = await createOnce({
      entry,
      look: async (tried) => {
        await dispatch(loadContext());
        return tried.map((one) => one[name]!).find((one) => count(context(), one) > count(before, one));
      },
      correct: (found) => {
        told = true;
        return tellOfEarlier(found);
      },
      make: () => create(entry),
    });
    if (answer.kind === 'refused') return warn(answer.message, { title: `${word} gagal ditambah` });
    // the old list would look whole
    const forgetList = () => dispatch(setPurchase('pemDetail', { ...context(), ...forget }));
    if (answer.kind === 'failed') {
      forgetList();
      throw new NotDone(`Proses Tambah ${word} Gagal. ${maybeSaved}`);
    }
    await dispatch(loadContext()).catch(forgetList);
    if (!told) systemAlert(`${word} berhasil ditambah`, `Data ${kind} tersimpan`);
    navigation.goBack();
  });
  const onSave = () => {
    Keyboard.dismiss();
    if (!checkName()) return warn(noName, { title: 'Input Kolom Tidak Lengkap' });
    const message = `Apakah Anda yakin menambah ${inQuestion} "${values[name]}"?`;
    return ask({ title: `Konfirmasi Tambah ${word}`, message, ...yesNo }, () => void save());
  };

  return (
    <>
      <FormPage navigation={navigation} title={`Tambah ${word}`} saving={saving || proposing} onSave={onSave}>
        <FieldList
          fields={fields}
          values={values}
          errors={{ [name]: error }}
          selectTextOnFocus
          onChange={(field, value) => setValues((now) => ({ ...now, [field]: value }))}
          onLeave={(field) => void (field === name && checkName())}
        />
      </FormPage>
      {alerts}
    </>
  );
};

export const NewSupplierScreen = (props: ScreenProps) => <NewcomerScreen {...props} kind="supplier" />;
export const NewWarehouseScreen = (props: ScreenProps) => <NewcomerScreen {...props} kind="gudang" />;
