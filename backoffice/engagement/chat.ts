import { createServer } from 'node:http';
import dayjs from 'dayjs';
import { Server } from 'socket.io';

import { BadRequest, need } from '@backoffice/server/contract';
import type { Office } from '@backoffice/server/office';
import { part, type World } from '@backoffice/server/world';
import type { Item } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';

export type ChatRow = {
  tglchat: string;
  userid: number;
  appid: string;
  chat: string;
  tgldetail: string;
  /** 1 the outlet, 2 the patient */
  sender: number;
  /** 0: read by the other side */
  flagchat: number;
  apoteker: string;
  obatid: ReturnType<typeof medicine> | null;
  new: number;
};

export const medicine = (appid: string, { obatid, obatnama, obatkode, sold }: Item) => ({
  obatid,
  appid,
  obatnama,
  obatkode,
  obatfoto: null,
  hrgjual1_1: sold.hrgjual[0],
  obatpasrohrg: sold.hrgjual[0],
});

type New = Pick<ChatRow, 'userid' | 'appid' | 'chat' | 'sender'> & {
  tgldetail?: string;
  apoteker?: number | string;
  obatid?: number | null;
};

const written = (world: World, { obatid, apoteker, tgldetail = world.now, ...row }: New): ChatRow => {
  const item = obatid ? booksAt(world, row.appid).items.get(obatid) : undefined;
  const author = users(world).find(({ id }) => id === String(apoteker))?.name ?? '';
  return { ...row, tgldetail, tglchat: tgldetail, apoteker: author, flagchat: 1, new: 1, obatid: item ? medicine(row.appid, item) : null };
};

/** What the outlet 101 and the patient 88 wrote before, oldest first: who, how many minutes ago, what. */
const before = `
2 1510 Selamat siang, apakah ada obat batuk untuk anak 4 tahun?
1 1508 Selamat siang, Bu. Ada. Batuknya berdahak atau kering?
2 1507 Berdahak, sudah tiga hari
1 1505 Bisa dengan sirup ini, 2,5 ml tiga kali sehari sesudah makan. *
2 1503 Baik, saya pesan satu. Terima kasih
2 12 Pagi, Kak. Batuknya sudah berkurang, tapi sekarang agak demam`;

/** Every conversation with a patient, by its room; newest last. */
export const chats = part<Map<string, ChatRow[]>>((world) => {
  const rows = before
    .trim()
    .split('\n')
    .map((line) => {
      const [, sender, ago, chat = ''] = /^(\d) (\d+) (.*?)(?: \*)?$/.exec(line) ?? [];
      const tgldetail = dayjs(world.now).subtract(Number(ago), 'minute').format('YYYY-MM-DD HH:mm:ss');
      const obatid = line.endsWith('*') ? 3 : null;
      return { ...written(world, { appid: '101', userid: 88, sender: Number(sender), apoteker: 1, chat, tgldetail, obatid }), flagchat: 0 };
    });
  return new Map([['101_88', rows]]);
});

export const roomOf = ({ appid, userid }: { appid: string; userid: number }) => `${appid}_${userid}`;

export function write(world: World, message: New): ChatRow {
  const row = written(world, message);
  const room = roomOf(row);
  chats(world).set(room, [...(chats(world).get(room) ?? []), row]);
  return row;
}

const lines = new WeakMap<Office, { io: Server; down: boolean }>();

/** Tells everybody in the conversation's room and, for the outlet's list, in the tenant's. */
export function tell(office: Office, row: ChatRow): void {
  const io = lines.get(office)?.io;
  io?.to(roomOf(row)).emit('chat message', row);
  io?.to(row.appid).emit('chat message', { ...row, user: { nama_lengkap: `Pasien ${row.userid}`, logo: null } });
}

export const tellRead = (office: Office, room: string) => lines.get(office)?.io.to(room).emit('readChat');

/** Cuts every chat connection as a lost network does; `down` keeps new ones out. */
export function cut(office: Office, down: boolean): void {
  const line = lines.get(office);
  if (!line) return;
  line.down = down;
  for (const client of Object.values(
    (line.io.engine as unknown as { clients: Record<string, { close: (discard: boolean) => void }> }).clients,
  ))
    client.close(true);
}

/** The chat server. */
export function openChat(office: Office): void {
  // never listens itself: the office hands it what comes under its path
  const inner = createServer();
  const io = new Server(inner, {
    serveClient: false,
    destroyUpgrade: false,
    allowRequest: (_, answer) => answer(null, !lines.get(office)?.down),
  });
  lines.set(office, { io, down: false });
  io.on('connection', (socket) => {
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    const strict = (run: (body: Record<string, any>) => void) => (body: Record<string, any>) => {
      try {
        run(body);
      } catch (error) {
        console.error('chat:', error instanceof BadRequest ? error.message : error);
      }
    };
    socket.on(
      'joinRoom',
      strict((body) => {
        need(body, { username: 'filled', room: 'filled' });
        void socket.join(body.room);
      }),
    );
    socket.on(
      'chat message',
      strict(({ room, oppositeIndexRoom, ...row }) => {
        need({ room, oppositeIndexRoom }, { room: 'filled', oppositeIndexRoom: 'number' });
        const known = chats(office.world)
          .get(room)
          ?.some((one) => one.tgldetail === row.tgldetail && one.chat === row.chat);
        if (!known) throw new BadRequest('a chat message that nobody has saved');
        // also to the one that it came from
        tell(office, row as unknown as ChatRow);
      }),
    );
  });
  office.upgrades.push({
    path: '/socket.io/',
    request: (request, response) => void inner.emit('request', request, response),
    upgrade: (request, socket, head) => void inner.emit('upgrade', request, socket, head),
  });
  office.onReset.push(() => cut(office, false));
}
