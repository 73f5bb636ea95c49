import dayjs from 'dayjs';
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { type DateValue, tglSingkatID } from '#/core/format/dates';
import { type PeriodKind, periodKinds } from '#/core/report/periodKinds';
import { PickSelect } from '#/core/report/PickSelect';
import { Button } from '#/core/ui/Button';
import { Chip } from '#/core/ui/form/Chip';
import { font, look } from '#/core/ui/look';

const nothing = () => {};
const started = dayjs();

type Props = {
  textLeft?: string;
  textRightShow?: string;
  textRightHide?: string;
  isContentShow?: boolean;
  /** The head row's right text was pressed: the host opens or closes the panel. */
  setContentShow: () => void;
  showModalPickerPeriode?: boolean;
  isVisibleDate?: boolean;
  /** The dates stand under the quick periods. */
  datesBelow?: boolean;
  /** How the two dates are written. */
  write?: (date: DateValue | null | undefined) => string;
  textContentLeft?: string;
  dateTimeStart?: DateValue | null;
  dateTimeEnd?: DateValue | null;
  dateTimeSeparator?: string;
  /** "YYYY-MM" */
  dateMonth?: string;
  /** "YYYY" */
  dateYear?: string;
  showDateTimePickerStart?: () => void;
  showDateTimePickerEnd?: () => void;
  showDatePickerCenter?: (kind: PeriodKind) => void;
  /** Told at once, and after every change. */
  onChangeFilterperiode?: (kind: PeriodKind['value']) => void;
  isVisibleSubView?: boolean;
  textPeriodeJatuhTempo?: string;
  txtPeriode?: string[];
  txtPeriode1?: string;
  txtPeriode2?: string;
  txtPeriode3?: string;
  txtPeriode4?: string;
  /** The number of the active quick period, from 1; 0: none. */
  activePeriode?: number;
  onPressPeriode?: (number: number) => void;
  prefixContent?: ReactNode;
  extraContent?: ReactNode;
};

/** A report's period: the host holds every value and works out every date. */
export const PeriodFilterPanel = ({
  textLeft = '',
  textRightShow = 'Open',
  textRightHide = 'Close',
  isContentShow = true,
  setContentShow,
  showModalPickerPeriode = false,
  isVisibleDate = true,
  datesBelow = false,
  write = tglSingkatID,
  textContentLeft = '',
  dateTimeStart,
  dateTimeEnd,
  dateTimeSeparator = ' - ',
  dateMonth = started.format('YYYY-MM'),
  dateYear = started.format('YYYY'),
  showDateTimePickerStart = nothing,
  showDateTimePickerEnd = nothing,
  showDatePickerCenter = nothing,
  onChangeFilterperiode = nothing,
  isVisibleSubView = true,
  textPeriodeJatuhTempo = '',
  txtPeriode = [],
  txtPeriode1 = '',
  txtPeriode2 = '',
  txtPeriode3 = '',
  txtPeriode4 = '',
  activePeriode = 0,
  onPressPeriode = nothing,
  prefixContent,
  extraContent,
}: Props) => {
  const [kind, setKind] = useState<PeriodKind>(periodKinds[0]);
  const tell = useEffectEvent(onChangeFilterperiode);
  useEffect(() => tell(kind.value), [kind]);
  const quickPeriods = txtPeriode.length ? txtPeriode : [txtPeriode1, txtPeriode2, txtPeriode3, txtPeriode4];
  const date = (label: string, text: string, onPress: () => void) => (
    <Button text={text || '-'} label={`${label} ${text || '-'}`} icon="calendar-day" place="row" style={styles.date} onPress={onPress} />
  );
  const dates = (
    <View>
      <Label text={textContentLeft} />
      <View style={styles.dates}>
        {kind.value === 0 && date('Tanggal awal', write(dateTimeStart), showDateTimePickerStart)}
        {kind.value === 0 && <Text style={styles.separator}>{dateTimeSeparator}</Text>}
        {kind.value === 0 && date('Tanggal akhir', write(dateTimeEnd), showDateTimePickerEnd)}
        {kind.value === 1 && date(kind.title, tglSingkatID(`${dateMonth}-01`, { day: false }), () => showDatePickerCenter(kind))}
        {kind.value === 2 && date(kind.title, dateYear, () => showDatePickerCenter(kind))}
      </View>
    </View>
  );
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text style={styles.left}>{textLeft}</Text>
        <Button kind="quiet" place="row" text={isContentShow ? textRightHide : textRightShow} onPress={setContentShow} />
      </View>
      {prefixContent}
      {isContentShow && (
        <>
          {showModalPickerPeriode && (
            <View style={styles.kind}>
              <PickSelect label="Periode" entries={periodKinds} value={kind.value} onChange={setKind} />
            </View>
          )}
          {isVisibleDate && !datesBelow && dates}
          {isVisibleSubView && (
            <View>
              <Label text={textPeriodeJatuhTempo} />
              <ScrollView
                keyboardShouldPersistTaps="handled"
                horizontal
                showsHorizontalScrollIndicator={false}
                contentContainerStyle={styles.periods}
              >
                {quickPeriods.map((text, at) => (
                  <Chip key={at} text={text} chosen={at + 1 === activePeriode} onPress={() => onPressPeriode(at + 1)} />
                ))}
              </ScrollView>
            </View>
          )}
          {isVisibleDate && datesBelow && dates}
        </>
      )}
      {extraContent}
    </View>
  );
};

const Label = ({ text }: { text: string }) => (text ? <Text style={styles.label}>{text}</Text> : null);

const styles = StyleSheet.create({
  card: {
    marginHorizontal: look.margin,
    marginBottom: 8,
    paddingHorizontal: look.margin,
    paddingBottom: 8,
    borderWidth: 1,
    borderColor: look.line,
    borderRadius: look.cardRadius,
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  left: font.small,
  dates: { flexDirection: 'row', alignItems: 'center', paddingVertical: 4 },
  date: { flexGrow: 1, flexBasis: 0, paddingHorizontal: 4 },
  separator: { ...font.body, paddingHorizontal: 4 },
  label: { ...font.label, marginTop: 4 },
  kind: { flexDirection: 'row', paddingBottom: 4 },
  periods: { gap: 8, paddingVertical: 4 },
});
