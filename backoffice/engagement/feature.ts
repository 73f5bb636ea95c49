import { BadRequest, type Feature, Reply } from '@backoffice/server/contract';
import { booksAt, booksOf } from '@backoffice/world/outlets';
import { tenants } from '@backoffice/world/people';

import { calendar } from './calendar';
import { chats, conversations, cut, medicine, openChat, roomOf, tell, tellRead, write } from './chat';
import { postings } from './posts';
import { voices } from './voices';

export default {
  start: openChat,
  routes: {
    ...calendar.routes,
    ...postings.routes,
    /** A medicine's page in the web shop. */
    'GET shop/o/:domain/:id': ({ params, world }) => {
      const tenant = Object.values(tenants(world)).find(({ domain }) => domain === params.domain);
      const item = tenant && booksAt(world, tenant.affid).items.get(Number(params.id));
      return item ? new Reply(200, `<title>${item.obatnama}</title>${item.obatnama}`, { 'content-type': 'text/html' }) : new Reply(404);
    },
  },
  Query: {
    ...calendar.Query,
    ...voices.Query,
    ...postings.Query,
    loadDetailChat: ({ appid, userid, offset, limit }, { world, user }) => {
      if (appid !== user.tenant.affid) throw new BadRequest(`not the chats of ${appid}`);
      const rows = (chats(world).get(roomOf({ appid, userid })) ?? []).toReversed();
      for (const row of rows) if (row.sender === 2) row.flagchat = 0;
      return { status: 1, data: rows.slice(offset, offset + limit) };
    },
    loadListChat: ({ id, offset, limit }, { world, user }) => {
      if (id !== user.tenant.affid) throw new BadRequest(`not the chats of ${id}`);
      const rows = conversations(world, id);
      return { status: rows.length ? 1 : 0, data: rows.slice(offset, offset + limit) };
    },
    loadObat: ({ appid, cari, limit, offset }, { world, user }) => {
      const wanted = cari.toLowerCase();
      const found = [...booksOf(world, user).items.values()].filter(
        (item) => item.obatjenis !== 'JASA' && `${item.obatkode} ${item.obatnama}`.toLowerCase().includes(wanted),
      );
      return {
        status: 1,
        message: '',
        data: found.slice(Number(offset), Number(offset) + Number(limit)).map((item) => medicine(appid, item)),
      };
    },
  },
  Mutation: {
    ...calendar.Mutation,
    ...voices.Mutation,
    ...postings.Mutation,
    insertChat: ({ chatid: _, ...message }, { world, user }) => {
      if (message.appid !== user.tenant.affid || String(message.apoteker) !== user.id) throw new BadRequest('not your chat');
      if (!message.chat?.trim()) return { status: 0, message: 'Pesan kosong' };
      return { status: 1, message: '', data: write(world, message) };
    },
  },
  door: {
    /** patient-writes { appid: '101', userid: 88, chat: 'Halo' }; with `quiet` nobody is told. */
    'patient-writes': ({ quiet, ...message }, { world, office }) => {
      const row = write(world, { ...message, sender: 2 });
      if (!quiet) tell(office, row);
    },
    /** patient-reads { appid: '101', userid: 88 } */
    'patient-reads': (who, { world, office }) => {
      for (const row of chats(world).get(roomOf(who)) ?? []) if (row.sender === 1) row.flagchat = 0;
      tellRead(office, roomOf(who));
    },
    /** The chat server can't be reached, or can again: chat-line { down: true } */
    'chat-line': ({ down }, { office }) => cut(office, down),
  },
} satisfies Feature;
