import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';

export type DateQuestion = {
  value: Date;
  mode?: 'date' | 'time' | 'datetime';
  minimumDate?: Date;
  maximumDate?: Date;
  display?: 'calendar' | 'spinner';
};

const ask = (mode: 'date' | 'time', { display = 'calendar', ...question }: DateQuestion) =>
  new Promise<Date | undefined>((done, failed) =>
    DateTimePickerAndroid.open({
      ...question,
      mode,
      display: display === 'spinner' ? 'spinner' : 'default',
      is24Hour: true,
      onValueChange: (_event, date) => done(date),
      onDismiss: () => done(undefined),
      onError: failed,
    }),
  );

/** Lets the user choose a date, a time or both, starting at `value`. Nothing when the user goes back without one. */
export async function pickDate(question: DateQuestion): Promise<Date | undefined> {
  const { mode = 'date' } = question;
  if (mode !== 'datetime') return ask(mode, question);
  const value = await ask('date', question);
  return value && ask('time', { value });
}
