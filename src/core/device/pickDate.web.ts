import dayjs from 'dayjs';

import type { DateQuestion } from './pickDate';

const kinds = {
  date: { type: 'date', label: 'Tanggal', form: 'YYYY-MM-DD' },
  time: { type: 'time', label: 'Jam', form: 'HH:mm' },
  datetime: { type: 'datetime-local', label: 'Tanggal dan jam', form: 'YYYY-MM-DDTHH:mm' },
} as const;

/** A browser has fields for dates, but no dialog that asks for one. */
export function pickDate({ value, mode = 'date', minimumDate, maximumDate }: DateQuestion): Promise<Date | undefined> {
  const { type, label, form } = kinds[mode];
  const written = (date: Date | undefined) => (date ? dayjs(date).format(form) : '');
  const dialog = document.createElement('dialog');
  dialog.setAttribute('aria-modal', 'true');
  dialog.setAttribute('aria-label', label);
  dialog.style.cssText = 'border: 0; border-radius: 12px; padding: 20px; font: 16px sans-serif';
  dialog.innerHTML = `
    <form style="display: flex; flex-direction: column; gap: 20px">
      <label style="display: flex; flex-direction: column; gap: 8px">${label}<input required type="${type}" style="font: inherit; padding: 8px"></label>
      <div style="display: flex; justify-content: flex-end; gap: 12px">
        <button type="button" style="font: inherit; padding: 8px 16px">Batal</button>
        <button type="submit" style="font: inherit; padding: 8px 16px">OK</button>
      </div>
    </form>`;
  const input = dialog.querySelector('input')!;
  input.value = written(value);
  input.min = written(minimumDate);
  input.max = written(maximumDate);
  document.body.append(dialog);
  dialog.showModal();
  return new Promise((done) => {
    const close = (date?: Date) => {
      dialog.remove();
      done(date);
    };
    dialog.querySelector('button')!.onclick = () => close();
    dialog.querySelector('form')!.onsubmit = (event) => {
      event.preventDefault();
      const day = dayjs(value).format('YYYY-MM-DD');
      close(new Date(mode === 'date' ? `${input.value}T00:00` : mode === 'time' ? `${day}T${input.value}` : input.value));
    };
    // closes with the release of the Escape key, so that the screen below doesn't take the release for itself
    dialog.oncancel = (event) => event.preventDefault();
    dialog.onkeyup = (event) => {
      if (event.key === 'Escape') close();
    };
    // a browser doesn't let itself be kept from it twice
    dialog.onclose = () => close();
  });
}
