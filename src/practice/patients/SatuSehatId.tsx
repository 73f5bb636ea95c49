import { useAction } from '#/core/hooks/useAction';
import { Button } from '#/core/ui/Button';
import { FieldList } from '#/core/ui/form/FieldList';
import { ProgressDialog } from '#/core/ui/Progress';

import { getIdPasienSatuSehat } from './checks';
import type { Patient } from './patient';

type Props = { uid: string; patient: Patient; onFound: (pasid_satusehat: string) => void; warn: (message: string) => void };

/** The patient's id at SatuSehat, which is looked up by number, name and day of birth. Nothing of them changes meanwhile. */
export const SatuSehatId = ({ uid, patient, onFound, warn }: Props) => {
  const [search, searching] = useAction(async () => {
    const { id, message } = await getIdPasienSatuSehat(uid, patient);
    if (id !== undefined) onFound(id);
    if (message) warn(message);
  });
  const button = <Button text="Cari" label="Cari ID Satu Sehat" place="row" busy={searching} onPress={() => void search()} />;
  return (
    <>
      <FieldList
        fields={[{ name: 'pasid_satusehat', label: 'ID Satu Sehat', readOnly: true, beside: button }]}
        values={patient}
        onChange={() => undefined}
      />
      <ProgressDialog visible={searching} message="Loading..." />
    </>
  );
};
