import dayjs from 'dayjs';
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { type DateValue, tglSingkatID } from '#/core/format/dates';
import { type PeriodKind, PeriodKindButton, periodKinds } from '#/core/report/PeriodKindButton';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { ApKlLapComponents as styles } from '#/core/ui/styles';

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
  fontSize?: number;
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
  fontSize = 15,
  prefixContent,
  extraContent,
}: Props) => {
  const [kind, setKind] = useState<PeriodKind>(periodKinds[0]);
  const tell = useEffectEvent(onChangeFilterperiode);
  useEffect(() => tell(kind.value), [kind]);
  const quickPeriods = txtPeriode.length ? txtPeriode : [txtPeriode1, txtPeriode2, txtPeriode3, txtPeriode4];
  const date = (label: string, text: string, onPress: () => void) => (
    <Pressable role="button" aria-label={`${label} ${text || '-'}`} style={styles.filterDateTimeCenter} onPress={onPress}>
      <Icon name="calendar-day" size={fontSize} color={look.muted} />
      <Text style={[styles.txtFilterPeriode, { fontSize }]}>{text || '-'}</Text>
    </Pressable>
  );
  const dates = (
    <View>
      <Label text={textContentLeft} />
      <View style={styles.filterContentView}>
        {kind.value === 0 && date('Tanggal awal', write(dateTimeStart), showDateTimePickerStart)}
        {kind.value === 0 && <Text style={styles.filterDateTimeSeparator}>{dateTimeSeparator}</Text>}
        {kind.value === 0 && date('Tanggal akhir', write(dateTimeEnd), showDateTimePickerEnd)}
        {kind.value === 1 && date(kind.title, tglSingkatID(`${dateMonth}-01`, { day: false }), () => showDatePickerCenter(kind))}
        {kind.value === 2 && date(kind.title, dateYear, () => showDatePickerCenter(kind))}
      </View>
    </View>
  );
  return (
    <View style={styles.filterComponent}>
      <View style={styles.filterHeadView}>
        <Text style={styles.filterHeadTextLeft}>{textLeft}</Text>
        <Pressable role="button" aria-expanded={isContentShow} style={styles.filterHeadViewContent} onPress={setContentShow}>
          <Text style={styles.filterHeadTextRight}>{isContentShow ? textRightHide : textRightShow}</Text>
        </Pressable>
      </View>
      {prefixContent}
      {isContentShow && (
        <>
          {showModalPickerPeriode && <PeriodKindButton kind={kind} onChange={setKind} />}
          {isVisibleDate && !datesBelow && dates}
          {isVisibleSubView && (
            <View>
              <Label text={textPeriodeJatuhTempo} />
              <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={more.periods}>
                {quickPeriods.map((text, at) => {
                  const active = at + 1 === activePeriode;
                  return (
                    <Pressable
                      key={at}
                      role="radio"
                      aria-checked={active}
                      style={active ? styles.filterPeriodeActive : styles.filterPeriode}
                      onPress={() => onPressPeriode(at + 1)}
                    >
                      <Text style={[active ? styles.txtFilterPeriodeActive : styles.txtFilterPeriode, { fontSize }]}>{text}</Text>
                    </Pressable>
                  );
                })}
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

const Label = ({ text }: { text: string }) => (text ? <Text style={more.label}>{text}</Text> : null);

const more = StyleSheet.create({
  label: { marginTop: 4, fontSize: 12, color: look.muted },
  periods: { gap: 8, paddingVertical: 6 },
});
