import dayjs from 'dayjs';
import { useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import { type DateQuestion, pickDate } from '#/core/device/pickDate';
import { tglDashdmy, tglDashdmy_HMS } from '#/core/format/dates';
import { PeriodFilterPanel } from '#/core/report/PeriodFilterPanel';
import type { ReportFilters } from '#/core/report/useReportFilters';

type Limits = 'each other' | 'none' | 'told';

/** Lets the user choose one end of the period. The other end limits it, or the user is told, or it doesn't matter. */
export async function pickPeriod(
  end: 'start' | 'end',
  filters: ReportFilters,
  limits: Limits = 'each other',
  question: Partial<DateQuestion> = {},
) {
  const [first, last] = [dayjs(filters.start).toDate(), dayjs(filters.end).toDate()];
  const limit = limits !== 'each other' ? {} : end === 'start' ? { maximumDate: last } : { minimumDate: first };
  const date = await pickDate({ value: end === 'start' ? first : last, ...limit, ...question });
  if (!date) return;
  const wrong = limits === 'told' && (end === 'start' ? dayjs(date).isAfter(last, 'day') : dayjs(date).isBefore(first, 'day'));
  if (!wrong) filters.set({ [end]: date });
  else
    systemAlert(
      '',
      end === 'start' ? 'Tanggal awal tidak boleh sesudah tanggal akhir.' : 'Tanggal akhir tidak boleh sebelum tanggal awal.',
      [{ text: 'OK' }],
    );
}

export type QuickPeriods = {
  label: string;
  texts: string[];
  /** From 1. */
  active: number;
  onPress: (number: number) => void;
};

type Props = {
  filters: ReportFilters;
  /** Above the dates. */
  label?: string;
  quick?: QuickPeriods;
  /** Where the two dates stand; above the quick periods unless told. */
  dates?: 'above' | 'below' | 'none';
};

/** The period card: two dates, quick periods, or both. */
export const ReportPeriod = ({ filters, label, quick, dates = 'above' }: Props) => {
  const [open, setOpen] = useState(true);
  return (
    <PeriodFilterPanel
      textLeft={open ? (dates === 'above' ? label : quick?.label) : ''}
      textRightShow="FILTER PERIODE"
      textRightHide="TUTUP FILTER"
      isContentShow={open}
      setContentShow={() => setOpen(!open)}
      isVisibleDate={dates !== 'none'}
      datesBelow={dates === 'below'}
      dateTimeStart={filters.start}
      dateTimeEnd={filters.end}
      showDateTimePickerStart={() => void pickPeriod('start', filters)}
      showDateTimePickerEnd={() => void pickPeriod('end', filters)}
      isVisibleSubView={Boolean(quick)}
      textPeriodeJatuhTempo={dates === 'above' ? quick?.label : ''}
      txtPeriode={quick?.texts}
      activePeriode={quick?.active}
      onPressPeriode={quick?.onPress}
    />
  );
};

export type PlainPeriodProps = { filters: ReportFilters; limits?: Limits; mode?: 'date' | 'datetime'; display?: DateQuestion['display'] };

/** The same two dates under the word "Periode", written with numbers alone. */
export const PlainPeriod = ({ filters, limits, mode = 'date', display }: PlainPeriodProps) => {
  const [open, setOpen] = useState(true);
  return (
    <PeriodFilterPanel
      textLeft="Periode :"
      textRightShow="Tampilkan"
      textRightHide="Sembunyikan"
      isContentShow={open}
      setContentShow={() => setOpen(!open)}
      write={mode === 'date' ? tglDashdmy : tglDashdmy_HMS}
      dateTimeStart={filters.start}
      dateTimeEnd={filters.end}
      showDateTimePickerStart={() => void pickPeriod('start', filters, limits, { mode, display })}
      showDateTimePickerEnd={() => void pickPeriod('end', filters, limits, { mode, display })}
      isVisibleSubView={false}
    />
  );
};
