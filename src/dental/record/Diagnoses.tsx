import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { SearchWindow } from '#/core/lists/SearchWindow';
import { byOffset, rowsIn } from '#/core/lists/usePagedQuery';
import { graphql } from '#/core/server/graphql';
import { Select } from '#/core/ui/form/Field';

import { type DentalRecord, diagnoses, type Diagnosis } from './fields';
import { diagnosisError } from './record';
import type { DentalSession } from './useDentalRecord';

const qKlTraRekMedGigiDiagnosaDropdown = graphql(`
  query ($affid: String, $reg: String, $cari: String, $limit: Int, $offset: Int) {
    qKlTraRekMedGigiDiagnosaDropdown(affid: $affid, reg: $reg, cari: $cari, limit: $limit, offset: $offset) {
      status
      data {
        id
        text
      }
    }
  }
`);

type Props = {
  session: DentalSession;
  record: DentalRecord;
  readOnly: boolean;
  onChange: (change: Partial<DentalRecord>) => void;
};

export const Diagnoses = ({ session: { appid, reg }, record, readOnly, onChange }: Props) => {
  const [picking, pick] = useState<Diagnosis>();
  const choose = (diagnosis: Diagnosis, row: { id: number | null; text: string | null }) => {
    const change = { [diagnosis.id]: String(row.id), [diagnosis.text]: row.text };
    const error = diagnosisError({ ...record, ...change }, diagnosis);
    if (error) return systemAlert('Peringatan', error);
    pick(undefined);
    return onChange(change);
  };
  return (
    <View style={styles.list}>
      {diagnoses.map((diagnosis, at) => {
        const { kind, text } = diagnosis;
        const before = diagnoses[at - 1];
        if (before && !record[before.id] && !record[before.text]) return null;
        return (
          <Select
            key={kind}
            label={kind}
            icon="chevron-right"
            wrap
            value={record[text] ?? ''}
            placeholder={record[text] === null ? `Pilih ${kind}` : ''}
            disabled={readOnly}
            onPress={() => pick(diagnosis)}
          />
        );
      })}
      <SearchWindow
        visible={picking !== undefined}
        title={picking?.kind ?? ''}
        placeholder={`Cari ${picking?.kind ?? ''}`}
        query={qKlTraRekMedGigiDiagnosaDropdown}
        variables={(cari) => ({ affid: appid, reg, cari, limit: 10, offset: 0 })}
        rows={({ qKlTraRekMedGigiDiagnosaDropdown: field }) => rowsIn(field)}
        next={byOffset()}
        nameOf={(row) => row.text ?? ''}
        isCurrent={(row) => picking !== undefined && record[picking.id] === String(row.id)}
        onPick={(row) => picking && choose(picking, row)}
        onClose={() => pick(undefined)}
      />
    </View>
  );
};

const styles = StyleSheet.create({ list: { gap: 12 } });
