import { createServer } from 'node:http';
import dayjs from 'dayjs';
import { Server } from 'socket.io';

import { BadRequest, need } from '@backoffice/server/contract';
import type { Office } from '@backoffice/server/office';
import { part, type World } from '@backoffice/server/world';
import type { Item } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';

type ChatRow = {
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

/** Customers of the marketplace, by their number there. */
export const patients: Record<number, string> = {
  88: 'Sari Puspita',
  91: 'Andi Wijaya',
  93: 'Dewi Anggraini',
  97: 'Yanto Wibowo',
  102: 'Intan Permata',
};
export const patientOf = (userid: number) => ({ nama_lengkap: patients[userid] ?? `Pasien ${userid}`, logo: null });

/** What the outlet 101 and its patients wrote before, oldest first: who, how many minutes ago, what. */
const before = `
88
2 1510 Selamat siang, apakah ada obat batuk untuk anak 4 tahun?
1 1508 Selamat siang, Bu. Ada. Batuknya berdahak atau kering?
2 1507 Berdahak, sudah tiga hari
1 1505 Bisa dengan sirup ini, 2,5 ml tiga kali sehari sesudah makan. *
2 1503 Baik, saya pesan satu. Terima kasih
2 12 Pagi, Kak. Batuknya sudah berkurang, tapi sekarang agak demam
91
2 300 Apakah buka hari Minggu?
1 296 Buka, Pak, jam 09:00 sampai 15:00
93
2 2900 Pesanan saya sudah bisa diambil?
1 2890 Sudah, Bu. Silakan.
2 2888 Baik, terima kasih
97
2 4400 Ada masker anak?
1 4391 Ada, isi 10 dan isi 50
102
2 40 Obat tetes matanya masih ada?`;

/** Every conversation with a patient, by its room; newest last. */
export const chats = part<Map<string, ChatRow[]>>((world) => {
  const all = new Map<string, ChatRow[]>();
  let userid = 0;
  for (const line of before.trim().split('\n')) {
    const [, sender, ago, chat = ''] = /^(\d) (\d+) (.*?)(?: \*)?$/.exec(line) ?? [];
    if (!sender) {
      userid = Number(line);
      all.set(`101_${userid}`, []);
      continue;
    }
    const tgldetail = dayjs(world.now).subtract(Number(ago), 'minute').format('YYYY-MM-DD HH:mm:ss');
    const obatid = line.endsWith('*') ? 3 : null;
    const row = written(world, { appid: '101', userid, sender: Number(sender), apoteker: 1, chat, tgldetail, obatid });
    // a patient who wrote last waits for an answer
    all.get(`101_${userid}`)!.push({ ...row, flagchat: Number(ago) > 60 ? 0 : 1 });
  }
  return all;
});

/** The latest message of each of the outlet's conversations, with its count of unread ones. */
export const conversations = (world: World, appid: string) =>
  [...chats(world).values()]
    .flatMap((rows) => {
      const latest = rows.at(-1);
      return latest?.appid === appid ? [told(world, latest)] : [];
    })
    .sort((a, b) => b.tgldetail.localeCompare(a.tgldetail));

/** A message as the list of conversations hears of it. */
const told = (world: World, row: ChatRow) => ({
  ...row,
  new: (chats(world).get(roomOf(row)) ?? []).filter(({ sender, flagchat }) => sender === 2 && flagchat !== 0).length,
  user: patientOf(row.userid),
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
  io?.to(row.appid).emit('chat message', told(office.world, row));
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
