import dayjs from 'dayjs';
import { Image, StyleSheet, Text, View } from 'react-native';

import { readDay } from '#/core/format/dates';
import type { Id } from '#/core/server/answer';
import { font, look } from '#/core/ui/look';
import boy from '#img/l_anak.png';
import man from '#img/l_dewasa.png';
import girl from '#img/p_anak.png';
import woman from '#img/p_dewasa.png';

type Patient = Partial<Record<'pasjk' | 'pastgllahir' | 'pasnama' | 'pasrm' | 'doknama' | 'polnama' | 'kunnomer' | 'kuntgl', Id | null>>;

const pictures: Record<string, { child: typeof boy; grown: typeof man }> = {
  'Laki-laki': { child: boy, grown: man },
  Perempuan: { child: girl, grown: woman },
};

/** Who comes to which doctor, and when. */
export const DentalPatientCard = ({ prop_patient: patient }: { prop_patient: Patient }) => {
  const born = readDay(String(patient.pastgllahir ?? ''));
  const age = born && dayjs().diff(born, 'year');
  const picture = pictures[String(patient.pasjk)]?.[age !== undefined && age <= 5 ? 'child' : 'grown'];
  return (
    <View style={styles.card}>
      <View style={styles.who}>
        {picture && <Image source={picture} accessible={false} style={styles.picture} />}
        <Text style={styles.age}>{age === undefined ? '-' : `${age} Th`}</Text>
      </View>
      <View style={styles.facts}>
        <Text style={[font.strong, styles.centred]}>{patient.pasnama}</Text>
        <Text style={[font.small, styles.centred]}>{patient.pasrm}</Text>
        <View style={styles.columns}>
          <View style={styles.column}>
            <Text style={font.small}>{patient.doknama}</Text>
            <Text style={font.small}>{patient.polnama}</Text>
          </View>
          <View style={styles.column}>
            <Text style={[font.small, styles.right]}>{patient.kunnomer}</Text>
            <Text style={[font.small, styles.right]}>{patient.kuntgl}</Text>
          </View>
        </View>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: 12 },
  who: { width: 56, alignItems: 'center', gap: 4 },
  picture: { width: 50, height: 50, borderRadius: look.round },
  age: { ...font.small, fontWeight: 'bold', color: look.deep },
  facts: { flex: 1 },
  centred: { textAlign: 'center' },
  columns: { flexDirection: 'row', gap: 12, marginTop: 4 },
  column: { flex: 1 },
  right: { textAlign: 'right' },
});
