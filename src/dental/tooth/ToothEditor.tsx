import { useApolloClient } from '@apollo/client/react';
import { memo, type Ref, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { captureRef } from 'react-native-view-shot';

import { S3Image } from '#/core/cloud/S3Image';
import { useLeave } from '#/core/hooks/useLeave';
import { useLoaded } from '#/core/hooks/useLoaded';
import { SearchWindow } from '#/core/lists/SearchWindow';
import { rowsIn } from '#/core/lists/usePagedQuery';
import type { ResultOf } from '#/core/server/graphql';
import { Button } from '#/core/ui/Button';
import { Popup } from '#/core/ui/dialog/Popup';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { Failed } from '#/core/ui/Empty';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, foot, look } from '#/core/ui/look';
import { blank, swatches } from '#/dental/look';
import type { DentalRecord } from '#/dental/record/fields';
import { dentalPictures, pictureKey } from '#/dental/record/pictures';
import type { DentalSession, Finding } from '#/dental/record/useDentalRecord';
import spectrum from '#img/spectrum.png';

import { ColourWindow } from './ColourWindow';
import { qKlTraRekMedGigiOdontogramDropdown } from './documents';
import { type Drawing, paint, type Part, partsOf, toggle, untouched } from './drawing';
import { storedFor } from './stored';
import type { Tooth } from './teeth';
import { ToothFigure } from './ToothFigure';

type Props = {
  session: DentalSession;
  /** What it says of the tooth is what the server said when the tooth was opened. */
  record: DentalRecord;
  saving: boolean;
  ask: Alerts['ask'];
  /** `draw` gives the tooth's picture. True: it is stored. */
  onSave: (tooth: Tooth, findings: Finding[], draw: () => Promise<string>) => Promise<boolean | undefined>;
  onClose: () => void;
};

/** One tooth over the whole display: what is found on it, and how it looks. Each opening begins anew. */
export const ToothWindow = ({ tooth, ...editor }: Props & { tooth: Tooth | undefined }) => {
  const { phase } = useShownDialog(tooth !== undefined, 200);
  const [colour, setColour] = useState(swatches[0]!.colour);
  const open = useRef<Editor>(null);
  const back = () => open.current?.back();
  return (
    <Popup phase={phase} label={`Gigi ${tooth?.number ?? ''}`} fadeIn={200} fadeOut={200} animationIn="zoomIn" onBack={back}>
      {tooth && <ToothEditor ref={open} key={tooth.number} {...{ tooth, colour, setColour }} {...editor} />}
    </Popup>
  );
};

type Editor = Pick<ReturnType<typeof useLeave>, 'back'>;
type EditorProps = Props & { ref: Ref<Editor>; tooth: Tooth; colour: string; setColour: (colour: string) => void };

const ToothEditor = ({ ref, tooth, colour, setColour, session, record, saving, ask, onSave, onClose }: EditorProps) => {
  const { number, kind, jaw } = tooth;
  const { top, bottom } = useSafeAreaInsets();
  const [drawing, setDrawing] = useState(untouched);
  const saved = useCharted(session, record, tooth);
  const stored = record[tooth.drawing];
  /** Nothing until somebody has changed what is saved. */
  const [edited, edit] = useState<Finding[]>();
  const findings = edited ?? saved.findings;
  const codes = useMemo(() => findings?.map(({ code }) => code), [findings]);
  const drawn = drawing !== untouched;
  const changed = edited !== undefined || drawn;
  const { back } = useLeave({ navigation: { goBack: onClose }, ask, isChanged: () => changed });
  useImperativeHandle(ref, () => ({ back }));
  const [window, setWindow] = useState<'conditions' | 'colours'>();
  const frame = useRef<View>(null);
  const content = useRef<ScrollView>(null);
  /** A condition was added, and isn't drawn yet. */
  const added = useRef(false);

  const save = async () => {
    if (!findings) return;
    const isSaved = stored && !changed;
    if (isSaved || (await onSave(tooth, findings, () => captureRef(frame, { format: 'png', quality: 1 })))) onClose();
  };
  const figure = { kind, jaw, drawing: drawn ? drawing : saved.drawing, codes };
  return (
    <View style={[styles.page, { paddingTop: top, paddingBottom: bottom }, saving && styles.still]}>
      <Button kind="quiet" text="TUTUP" style={styles.close} onPress={back} />
      <ScrollView
        ref={content}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        onContentSizeChange={() => {
          // on a small phone it would be out of sight
          if (added.current) content.current?.scrollToEnd();
          added.current = false;
        }}
      >
        <View style={styles.head}>
          <View style={styles.preview}>
            {stored && !changed ? (
              <S3Image imgKey={pictureKey(stored)} config={dentalPictures} resizeMode="contain" style={styles.picture} />
            ) : (
              <ToothFigure {...figure} width={65} height={110} />
            )}
          </View>
          <View style={styles.tools}>
            <Text role="heading" style={styles.title}>
              Gigi {number}
            </Text>
            <Text style={font.small}>Warna</Text>
            <View style={styles.swatches}>
              {swatches.map((one) => (
                <Pressable
                  key={one.colour}
                  role="radio"
                  aria-label={`Warna ${one.name}`}
                  aria-checked={one.colour === colour}
                  style={[styles.swatch, { backgroundColor: one.colour }, one.colour === colour && styles.current]}
                  onPress={() => setColour(one.colour)}
                />
              ))}
              <Pressable role="button" aria-label="Warna lain" onPress={() => setWindow('colours')}>
                <Image source={spectrum} style={styles.swatch} />
              </Pressable>
            </View>
            <Button
              kind="danger"
              place="row"
              text="Reset"
              onPress={() => {
                setDrawing({ ...untouched });
                edit([]);
              }}
            />
          </View>
        </View>

        <Heading text="Bagian Gigi" />
        <PartButtons kind={kind} colour={colour} onDraw={setDrawing} />

        <Heading text="Kondisi Gigi" />
        {saved.failed && !edited ? (
          <Failed title="Telah Terjadi kesalahan. Silakan coba kembali" onAgain={saved.again} />
        ) : findings ? (
          <>
            <Button text="Pilih Kondisi Gigi" icon="plus-circle" onPress={() => setWindow('conditions')} />
            {findings.map(({ id, meaning }, at) => (
              <View key={at} style={styles.finding}>
                <Text style={styles.meaning}>{meaning}</Text>
                <IconTouch
                  label={`Hapus ${meaning}`}
                  name="minus-circle"
                  color={look.danger}
                  onPress={() => edit(findings.filter((one) => one.id !== id))}
                />
              </View>
            ))}
          </>
        ) : (
          <Text style={font.small}>Loading....</Text>
        )}
      </ScrollView>
      <View style={styles.foot}>
        <Button kind="go" place="foot" text="Simpan" disabled={!findings} busy={saving} onPress={() => void save()} />
      </View>

      <View style={styles.hidden} aria-hidden importantForAccessibility="no-hide-descendants">
        <View ref={frame} collapsable={false} style={styles.frame}>
          <ToothFigure {...figure} width={63} height={107} />
        </View>
      </View>
      <ColourWindow
        visible={window === 'colours'}
        onPick={(picked) => {
          setColour(picked);
          setWindow(undefined);
        }}
        onClose={() => setWindow(undefined)}
      />
      <SearchWindow
        visible={window === 'conditions'}
        title="Kondisi Gigi"
        placeholder="Pilih Kondisi Gigi"
        query={qKlTraRekMedGigiOdontogramDropdown}
        variables={(cari) => ({ affid: session.appid, reg: session.reg, cari })}
        rows={byCategory}
        nameOf={({ modtsingkatan, modtarti }) => `${modtsingkatan} - ${modtarti}`}
        headingOf={({ heading }) => heading}
        onPick={({ id, modtsingkatan, modtarti }) => {
          edit([...(findings ?? []), { id: String(id), code: modtsingkatan ?? '', meaning: modtarti ?? '' }]);
          setWindow(undefined);
          added.current = true;
        }}
        onClose={() => setWindow(undefined)}
      />
    </View>
  );
};

/** What is stored for the tooth; nothing as long as nobody knows. */
function useCharted(session: DentalSession, record: DentalRecord, tooth: Tooth) {
  const client = useApolloClient();
  const [tries, setTries] = useState(1);
  const found = useLoaded(tries, () => storedFor(client, session, record, tooth).catch(() => 'failed' as const));
  const failed = found === 'failed';
  return { ...(failed ? undefined : found), failed, again: () => setTries(tries + 1) };
}

const categories = ['Permukaan Gigi', 'Keadaan Gigi', 'Bahan Restorasi', 'Restorasi', 'Protesa'];

/** In groups; the first row of each has its heading. */
function byCategory({ qKlTraRekMedGigiOdontogramDropdown: field }: ResultOf<typeof qKlTraRekMedGigiOdontogramDropdown>) {
  const rows = rowsIn(field)
    .flatMap((row) => row ?? [])
    .sort((one, other) => Number(one.modtkategori) - Number(other.modtkategori));
  return rows.map((row, at) => {
    const begins = row.modtkategori !== rows[at - 1]?.modtkategori;
    return { ...row, heading: begins ? (categories[Number(row.modtkategori) - 1] ?? '') : undefined };
  });
}

const ways = [
  { how: 'colours', name: 'Warna' },
  { how: 'hatching', name: 'Arsir' },
  { how: 'bold', name: 'Garis tebal' },
] as const;
const names: Record<Part, string> = { top: 'atas', right: 'kanan', bottom: 'bawah', left: 'kiri', middle: 'tengah', whole: 'seluruh gigi' };

type PartProps = { kind: Tooth['kind']; colour: string; onDraw: (change: (now: Drawing) => Drawing) => void };

/** A button for all that can be drawn, with a picture of it. */
const PartButtons = memo(({ kind, colour, onDraw }: PartProps) =>
  ways.map(({ how, name }) => (
    <View key={how} style={styles.parts}>
      {partsOf(kind).map((part) => {
        const draw = (now: Drawing) => (how === 'colours' ? paint(now, kind, part, colour) : toggle(now, how, part));
        return (
          <Pressable
            key={part}
            role="button"
            aria-label={`${name} ${names[part]}`}
            android_ripple={{ color: look.line }}
            style={styles.part}
            onPress={() => onDraw(draw)}
          >
            <ToothFigure kind={kind} drawing={draw(untouched)} width={40} height={60} />
          </Pressable>
        );
      })}
    </View>
  )),
);

const Heading = ({ text }: { text: string }) => (
  <Text role="heading" style={styles.heading}>
    {text}
  </Text>
);

const swatch = look.touch;
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.white, overflow: 'hidden' },
  // the picture is taken while it is saved
  still: { pointerEvents: 'none' },
  close: { alignSelf: 'flex-end' },
  content: { ...column, maxWidth: 560, padding: look.margin, gap: 8 },
  head: { flexDirection: 'row', gap: 16 },
  preview: { flex: 1, minHeight: 130, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 65, height: 110 },
  tools: { flex: 2, gap: 8 },
  title: { ...font.title, color: look.deep },
  swatches: { flexDirection: 'row', gap: 8 },
  swatch: { width: swatch, height: swatch, borderWidth: 1.5, borderColor: look.edge, borderRadius: look.radius },
  current: { borderWidth: 4, borderColor: look.brand },
  heading: { ...font.strong, marginTop: 8, color: look.deep },
  parts: { flexDirection: 'row', gap: 4 },
  part: {
    flex: 1,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: look.line,
    borderRadius: look.radius,
  },
  finding: { minHeight: 48, flexDirection: 'row', alignItems: 'center', borderBottomWidth: 1, borderBottomColor: look.line },
  meaning: { ...font.body, flex: 1 },
  foot: { ...foot, maxWidth: 560 },
  hidden: { position: 'absolute', left: -10_000, top: 0 },
  frame: { width: 63, height: 107, backgroundColor: blank },
});
