import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { useLeave } from '#/core/hooks/useLeave';
import type { Navigation } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { Icon } from '#/core/ui/Icon';
import { column, font, foot, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { DentalHeaderBar } from '#/dental/DentalHeaderBar';
import { DentalPatientCard } from '#/dental/DentalPatientCard';
import { printRecord } from '#/dental/print/printRecord';
import type { Tooth } from '#/dental/tooth/teeth';
import { ToothWindow } from '#/dental/tooth/ToothEditor';

import { Diagnoses } from './Diagnoses';
import { type DentalRecord, findings } from './fields';
import { Findings } from './Findings';
import { PhotoSlots } from './PhotoSlots';
import { RecordHistory } from './RecordHistory';
import { TeethChart } from './TeethChart';
import { type DentalSession, useDentalRecord } from './useDentalRecord';

type Props = {
  navigation: Navigation;
  session: DentalSession;
  /** The visit's record as it was when the screen opened. */
  datap: DentalRecord;
  /** The examination is locked: it can be read and printed. */
  readOnly: boolean;
};

/** The dental record of a visit. */
export const DentalRecordScreen = ({ navigation, session, datap, readOnly }: Props) => {
  const { warn, ask, alerts } = useAlerts();
  const dental = useDentalRecord(datap, session, warn);
  const { record, photos, busy, set, setPhotos, isChanged } = dental;
  const [tooth, setTooth] = useState<Tooth>();
  // an earlier save may have arrived without an answer, and colleagues draw, too
  const [openTooth] = useAction(async (one: Tooth) => {
    if (await dental.refresh()) setTooth(one);
  });
  const [print, printing] = useAction(() => printRecord(record, warn));

  const { leave, back } = useLeave({ navigation, ask, isChanged });

  const openVisit = (kunid: string, rmid: string | null) => {
    if (record.rmid) return leave(() => void dental.openVisit(kunid, rmid));
    // this visit has no record to come back to: what is entered for it stays here, and can't get into the earlier one
    const { pasid } = record;
    return navigation.push('menuRekamMedisGigiPasien', {
      data: { kunid, pasid, kunstatus: '4', rmid, kuntglhistory: datap.kuntglhistory },
    });
  };

  const form = { record, readOnly, onChange: set };
  return (
    <View style={fullPage}>
      <DentalHeaderBar navigation={navigation} title="Rekam Medis Gigi" onBack={back} />
      <FormScroll contentContainerStyle={styles.content}>
        <RecordHistory
          // a first save adds this visit's own
          key={String(Boolean(record.rmid))}
          session={session}
          record={record}
          kuntgl={datap.kuntglhistory}
          onOpen={openVisit}
        />
        <DentalPatientCard prop_patient={record} />
        <Section title="Data Medis Umum">
          <Findings groups={findings.general} {...form} />
        </Section>
        <Section title="EO, IO, Radiografi">
          <Findings groups={findings.face} {...form} />
        </Section>
        <Section title="Odontogram" fixed>
          <TeethChart record={record} readOnly={readOnly} onKind={(rmjenisodonto) => set({ rmjenisodonto })} onOpen={openTooth} />
        </Section>
        <Section title="Diagnosis dan Terapi">
          <Diagnoses session={session} {...form} />
          <Findings groups={findings.therapy} {...form} />
        </Section>
        <Section title="Foto">
          <PhotoSlots
            {...{ navigation, record, photos, readOnly }}
            // one that comes late still belongs to this visit
            onChange={(chosen, change) => setPhotos(record.kunid, chosen, change)}
          />
        </Section>
      </FormScroll>
      <View style={foot}>
        {readOnly ? (
          <Button place="foot" icon="print" text="Cetak" busy={printing} onPress={() => void print()} />
        ) : (
          <Button kind="go" place="foot" text="Simpan" busy={busy} onPress={() => void dental.save()} />
        )}
      </View>
      <ToothWindow
        tooth={tooth}
        session={session}
        record={record}
        saving={busy}
        ask={ask}
        onSave={dental.saveTooth}
        onClose={() => setTooth(undefined)}
      />
      <ProgressDialog visible={busy} message="Loading..." />
      {alerts}
    </View>
  );
};

/** A part of the record; what it holds is drawn once it is opened. A fixed one always is. */
const Section = ({ title, fixed = false, children }: { title: string; fixed?: boolean; children: ReactNode }) => {
  const [open, setOpen] = useState(fixed);
  const heading = <Text style={styles.heading}>{title}</Text>;
  return (
    <View style={styles.section}>
      {fixed ? (
        <View role="heading" style={styles.head}>
          {heading}
        </View>
      ) : (
        <Pressable
          role="button"
          aria-expanded={open}
          android_ripple={{ color: look.ripple }}
          style={styles.head}
          onPress={() => setOpen(!open)}
        >
          {heading}
          <Icon name={open ? 'minus-circle' : 'plus-circle'} size={25} color={look.white} />
        </Pressable>
      )}
      {open && <View style={styles.inside}>{children}</View>}
    </View>
  );
};

const styles = StyleSheet.create({
  content: { ...column, padding: look.margin, gap: 12 },
  section: { borderWidth: 1, borderColor: look.line, borderRadius: look.radius, overflow: 'hidden' },
  head: { minHeight: 48, flexDirection: 'row', alignItems: 'center', paddingHorizontal: look.margin, backgroundColor: look.brand },
  heading: { ...font.title, flex: 1, textAlign: 'center', color: look.white },
  inside: { padding: look.margin, gap: 12 },
});
