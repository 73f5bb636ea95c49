import { useSyncExternalStore } from 'react';

import type { StripRow } from '#/core/printing/strip';

let paper: StripRow[] | undefined;
const listeners = new Set<() => void>();

/** What a printer without paper has printed last. */
export function showPaper(rows: StripRow[] | undefined) {
  paper = rows;
  listeners.forEach((listener) => listener());
}

const listen = (listener: () => void) => {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
};

export const usePaper = () => useSyncExternalStore(listen, () => paper);
