import dayjs from 'dayjs';
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { type DateValue, getBulan, tglDashW0 } from '#/core/format/dates';
import { PickSelect } from '#/core/report/PickSelect';
import { Button } from '#/core/ui/Button';
import { font } from '#/core/ui/look';

import type { ChosenPeriod, GraphOption } from './graphPeriod';

const options: { title: string; value: GraphOption }[] = [
  { title: 'Berdasarkan Tahun', value: '2' },
  { title: 'Berdasarkan Bulan', value: '3' },
  { title: 'Berdasarkan Tanggal', value: '4' },
];

const months = Array.from({ length: 12 }, (_, at) => ({ title: getBulan(at + 1), value: String(at + 1) }));

type Props = {
  chosen: ChosenPeriod;
  onChange: (change: Partial<ChosenPeriod>) => void;
  /** Those that the outlet has figures of. */
  years: string[];
};

/** The period of a graph: years, months or dates. */
export const PeriodChoice = ({ chosen, onChange, years }: Props) => {
  const byMonth = chosen.cari === '3';
  const yearList = years.map((year) => ({ title: year, value: year }));
  const monthOf = (month: string) => (byMonth ? `${getBulan(month)} ` : '');
  const pick = async (end: 'start' | 'end') => {
    const date = await pickDate({ value: dayjs(chosen[end]).toDate(), display: 'spinner' });
    if (date) onChange({ [end]: date });
  };
  const dateButton = (label: string, value: DateValue = new Date(), end: 'start' | 'end') => (
    <Button
      text={tglDashW0(value)}
      label={`${label} ${tglDashW0(value)}`}
      place="row"
      style={styles.share}
      onPress={() => void pick(end)}
    />
  );
  return (
    <>
      <Text style={font.small}> Pilihan Periode </Text>
      <View style={styles.row}>
        <PickSelect label="Pilihan" entries={options} value={chosen.cari} onChange={({ value }) => onChange({ cari: value })} />
      </View>
      {chosen.cari === '4' ? (
        <View style={styles.row}>
          {dateButton('Tanggal awal', chosen.start, 'start')}
          <Text style={font.body}> - </Text>
          {dateButton('Tanggal akhir', chosen.end, 'end')}
        </View>
      ) : (
        <>
          <Fold title={` Periode Awal : ${monthOf(chosen.bulanawal)}${chosen.tahunawal}`}>
            {years.length > 0 && (
              <>
                <PickSelect
                  label="Tahun"
                  entries={yearList}
                  value={chosen.tahunawal}
                  onChange={({ value }) => onChange({ tahunawal: value })}
                />
                {byMonth && (
                  <PickSelect
                    label="Bulan"
                    entries={months}
                    value={chosen.bulanawal}
                    onChange={({ value }) => onChange({ bulanawal: value })}
                  />
                )}
              </>
            )}
          </Fold>
          <Fold title={` Periode Akhir : ${monthOf(chosen.bulanakhir)}${chosen.tahunakhir}`}>
            <PickSelect
              label="Tahun"
              entries={yearList}
              value={chosen.tahunakhir}
              onChange={({ value }) => onChange({ tahunakhir: value })}
            />
            {byMonth && years.length > 0 && (
              <PickSelect
                label="Bulan"
                entries={months}
                value={chosen.bulanakhir}
                onChange={({ value }) => onChange({ bulanakhir: value })}
              />
            )}
          </Fold>
        </>
      )}
    </>
  );
};

/** Opens under its head. */
const Fold = ({ title, children }: { title: string; children: ReactNode }) => {
  const [open, setOpen] = useState(false);
  return (
    <View>
      <Button
        text={title}
        place="row"
        kind="quiet"
        after={open ? 'chevron-up' : 'chevron-down'}
        style={styles.head}
        onPress={() => setOpen(!open)}
      />
      {open && <View style={styles.row}>{children}</View>}
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  share: { flexGrow: 1, flexBasis: 0 },
  head: { justifyContent: 'space-between' },
});
