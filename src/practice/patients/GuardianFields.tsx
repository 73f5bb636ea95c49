import { StyleSheet, Text, View } from 'react-native';

import { Chips } from '#/core/ui/form/Chip';
import { FieldList, type FormField } from '#/core/ui/form/FieldList';
import { font } from '#/core/ui/look';

import { CheckRow } from './CheckRow';
import { digitsOf, type Patient, relations } from './patient';

const consents = [
  'Saya menjamin bahwa pasien sudah membaca dan menandatangani form consent pembukaan data dari SATUSEHAT',
  'Saya menjamin bahwa pasien menyetujui untuk menerima dan membuka data Pasien dari Fasilitas Pelayanan Kesehatan lainnya melalui SATUSEAHAT untuk kepentingan pelayanan kesehatan dan/atau rujukan',
  'Saya menjamin bahwa pasien mengetahui dan menyetujui bahwa berdasarkan Peraturan Menteri Kesehatan Nomor 24 tahun 2022 tentang Rekam Medis, fasilitas pelayanan kesehatan wajib membuka akses dan mengirim data rekam medis kepada Kementrian Kesehatan melalui platform SATUSEHAT',
];

type Name = 'nama_consent' | 'nik_consent' | 'jk_consent' | 'notelp_consent' | 'alamat_consent';
const name: FormField<Name>[] = [
  { name: 'nama_consent', label: 'Nama Lengkap' },
  { name: 'nik_consent', label: 'NIK', keyboardType: 'number-pad', numberOnly: true, maxLength: digitsOf.nik_consent },
];
const rest: FormField<Name>[] = [
  { name: 'jk_consent', label: 'Jenis Kelamin', options: ['Laki-laki', 'Perempuan'] },
  { name: 'notelp_consent', label: 'No. Telepon', keyboardType: 'number-pad' },
  { name: 'alamat_consent', label: 'Alamat' },
];

type Props = { patient: Patient; onChange: (change: Partial<Patient>) => void };

/** Who answers for the patient, and what the patient has agreed to. */
export const GuardianFields = ({ patient, onChange }: Props) => (
  <>
    <FieldList
      fields={[
        ...name,
        <View key="relation" style={styles.choice}>
          <Text style={font.small}>Hubungan Keluarga</Text>
          <Chips
            label="Hubungan Keluarga"
            options={relations}
            value={patient.statussambung}
            onChange={(statussambung) => onChange({ statussambung })}
          />
        </View>,
        ...rest,
      ]}
      values={patient}
      onChange={(field, value) => onChange({ [field]: value })}
    />
    <Text role="heading" style={styles.heading}>
      Informasi Persetujuan Umum (GENERAL CONSENT)
    </Text>
    {consents.map((text, at) => (
      <CheckRow
        key={text}
        checked={patient.consents[at] ?? false}
        disabled={patient.pasconsent === 1}
        onChange={(checked) => onChange({ consents: patient.consents.map((before, place) => (place === at ? checked : before)) })}
      >
        {text}
      </CheckRow>
    ))}
  </>
);

const styles = StyleSheet.create({ choice: { gap: 8 }, heading: { ...font.strong, marginTop: 20, marginBottom: 4 } });
