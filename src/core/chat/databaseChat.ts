import { type DatabaseReference, type DataSnapshot, onValue, watch } from '#/core/cloud/realtime';
import { snackWarning } from '#/core/ui/toast';

import type { Heard, Transport } from './conversation';
import type { Message, Own } from './messages';

type Options = Pick<Transport, 'compose'> & {
  /** Where the messages lie, later ones under later keys. */
  list: DatabaseReference;
  /** Nothing for what is no message. */
  toMessage: (child: DataSnapshot) => Message | undefined;
  /** Resolves once the database has it, rejects when it refuses it. Offline it waits and goes out by itself. */
  write: (message: Own) => Promise<void>;
};

/** A conversation in a realtime database. */
export function databaseChat({ list, toMessage, compose, write }: Options): Transport {
  let heard: Heard | undefined;
  let rows: Message[] = [];
  // the client tells of its own writes before the database has them
  const unsure = new Set<string>();
  const tell = () => heard?.whole(rows.filter(({ id }) => !unsure.has(id)));
  return {
    compose,
    open(line) {
      heard = line;
      const stop = watch(
        onValue(list, (snapshot) => {
          rows = [];
          snapshot.forEach((child) => {
            const message = toMessage(child);
            if (message) rows.unshift(message);
          });
          tell();
        }),
      );
      return () => {
        stop();
        heard = undefined;
      };
    },
    async send(own) {
      unsure.add(own.id);
      try {
        await write(own);
        const { state: _, written: __, since: ___, ...message } = own;
        return { kind: 'done', message };
      } catch {
        // a picture stays in sight and says it there
        if (!own.local) snackWarning('Pesan gagal terkirim. Silakan coba kembali.');
        return { kind: 'refused' };
      } finally {
        unsure.delete(own.id);
        tell();
      }
    },
  };
}
