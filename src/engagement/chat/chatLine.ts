import { io, type Socket } from 'socket.io-client';

import { onConnectionDoubtful } from '#/core/device/network';
import { readSession } from '#/core/session/session';
import { GET_GRAPH_PASRO_SERVER } from '#/core/stage/branch';

type Handlers<M> = { joined: () => void; message: (message: M) => void; read?: () => void };

const open = new Set<Socket>();
// a dead connection would go unnoticed for up to 45 seconds
onConnectionDoubtful(() => {
  for (const socket of open) socket.disconnect().connect();
});

/** A line to one room of the chat server. It comes back by itself and joins again; `joined` tells each time. */
export function chatLine<M>(room: string, { joined, message, read }: Handlers<M>) {
  let socket: Socket | undefined;
  let closed = false;
  let goodbye: ReturnType<typeof setTimeout>;
  /** A moment later: the server doesn't hear what comes together with the goodbye. */
  const leave = () => {
    clearTimeout(goodbye);
    // a line that has yet to come takes with it what was said meanwhile, and leaves then
    goodbye = setTimeout(() => socket?.sendBuffer.length || socket?.disconnect(), 5000);
  };
  void (async () => {
    const address = await GET_GRAPH_PASRO_SERVER();
    const { nama_lengkap } = await readSession('nama_lengkap');
    if (closed) return;
    const mine = (socket = io(address, { forceNew: true }));
    open.add(mine);
    mine.on('connect', () => {
      // it came back only to say what was left
      if (closed) return leave();
      mine.emit('joinRoom', { username: nama_lengkap, room });
      joined();
    });
    // only then it doesn't try again by itself
    mine.on('disconnect', (reason) => reason === 'io server disconnect' && mine.connect());
    mine.on('chat message', message);
    if (read) mine.on('readChat', read);
  })();
  return {
    /** While the line is down it waits for the next one. A closed one comes back for it. */
    tell(row: object) {
      clearTimeout(goodbye);
      socket?.emit('chat message', row);
      if (!closed || !socket) return;
      // the server hangs up on a line that is greeted twice
      if (!socket.active) socket.connect();
      if (socket.connected) leave();
    },
    close() {
      closed = true;
      if (socket) open.delete(socket.off('chat message').off('readChat'));
      leave();
    },
  };
}
