/** A popup that the phone has shown, with the day. */
export type Seen = { id: number | string; date: string };

/** Which popups are due: each once a day. `list` is what to remember of today. */
export function checkPopUpDaily<P extends { imid: number | null }>(popups: readonly P[], seen: readonly Seen[], today: string) {
  const due = popups.filter(({ imid }) => seen.find(({ id }) => Number(id) === Number(imid))?.date !== today);
  const list = [...seen.filter(({ date }) => date === today), ...due.map(({ imid }) => ({ id: Number(imid), date: today }))];
  return { due, list };
}
