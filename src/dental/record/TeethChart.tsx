import { memo } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { S3Image } from '#/core/cloud/S3Image';
import { Chips } from '#/core/ui/form/Chip';
import { font, look } from '#/core/ui/look';
import { rows, type Tooth } from '#/dental/tooth/teeth';
import back from '#img/gigibelakang.png';
import front from '#img/gigidepan.png';
import lineBack from '#img/line_back.png';
import lineFront from '#img/line_front.png';
import lineLeft from '#img/line_left.png';
import lineRight from '#img/line_right.png';

import type { DentalRecord } from './fields';
import { dentalPictures, pictureKey } from './pictures';

type Props = {
  record: DentalRecord;
  readOnly: boolean;
  onKind: (rmjenisodonto: string) => void;
  onOpen: (tooth: Tooth) => void;
};

const blanks = { front, back };
const lines = { front: lineFront, back: lineBack };

/** All teeth of the record. */
export const TeethChart = ({ record, readOnly, onKind, onOpen }: Props) => {
  const adult = record.rmjenisodonto === '1';
  return (
    <View style={styles.chart}>
      <Chips
        label="Jenis odontogram"
        row
        options={[
          { value: '1', text: 'Dewasa' },
          { value: '2', text: 'Anak' },
        ]}
        value={adult ? '1' : '2'}
        style={styles.kinds}
        onChange={(kind) => !readOnly && onKind(kind)}
      />
      {rows.map((row, at) => {
        const upper = at < 2;
        const gone = adult && row[0]!.milk;
        const aside = gone ? 2 : (16 - row.length) / 2;
        return (
          <View key={at} style={styles.row}>
            <View style={{ flex: aside }} />
            {gone && <End source={lineLeft} upper={upper} />}
            {row.map((tooth) => (
              <Tile key={tooth.number} {...{ tooth, gone, readOnly, onOpen }} file={record[tooth.drawing]} />
            ))}
            {gone && <End source={lineRight} upper={upper} />}
            <View style={{ flex: aside }} />
          </View>
        );
      })}
    </View>
  );
};

type TileProps = Pick<Props, 'readOnly' | 'onOpen'> & { tooth: Tooth; file: string | null | undefined; gone: boolean };

/** A tooth, drawn again only when it has changed, with its number on the outer side. Where an adult has none any more, a line goes through. */
const Tile = memo(({ tooth, file, gone, readOnly, onOpen }: TileProps) => {
  const number = <Text style={styles.number}>{tooth.number}</Text>;
  return (
    <Pressable
      role={gone ? undefined : 'button'}
      aria-label={gone ? undefined : `Gigi ${tooth.number}`}
      disabled={readOnly || gone}
      android_ripple={{ color: look.line }}
      style={styles.cell}
      onPress={() => onOpen(tooth)}
    >
      {tooth.jaw === 'top' && number}
      <View style={styles.tooth}>
        {file && !gone ? (
          <S3Image imgKey={pictureKey(file)} config={dentalPictures} resizeMode="stretch" style={styles.picture} />
        ) : (
          <Image source={(gone ? lines : blanks)[tooth.kind]} resizeMode="stretch" style={styles.picture} />
        )}
      </View>
      {tooth.jaw === 'bottom' && number}
    </Pressable>
  );
});

const End = ({ source, upper }: { source: typeof lineLeft; upper: boolean }) => (
  <View style={[styles.cell, upper && styles.low]}>
    <View style={styles.tooth}>
      <Image source={source} resizeMode="stretch" style={styles.picture} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  chart: { gap: 4 },
  kinds: { alignSelf: 'center', width: '60%', marginBottom: 8 },
  row: { flexDirection: 'row' },
  cell: { flex: 1 },
  low: { justifyContent: 'flex-end' },
  number: { ...font.label, textAlign: 'center', color: look.ink },
  tooth: { aspectRatio: 293.99 / 500 },
  picture: { width: '100%', height: '100%' },
});
