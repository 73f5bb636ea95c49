import { randomUUID } from 'node:crypto';

import { realtime } from '@backoffice/cloud/realtime';
import { BadRequest, type Feature, need, Reply } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import type { Paper } from '@backoffice/world/books';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { paidWith, saleForm } from './invoice';
import { saveSale } from './saving';

type Code = {
  external_id: string;
  affid: string;
  pjid: number;
  status: 'ACTIVE' | 'INACTIVE';
  qr_string: string;
  amount: number;
  made: number;
};

/** The payment gateway's codes. */
const codes = part<Code[]>(() => []);

const life = 30 * 60_000;
const clock = (world: World) => Date.parse(world.now);

/** A sale of the till that holds its goods until it is paid. */
function waiting(world: World, affid: string, pjid: number): Readonly<Paper> | undefined {
  const paper = booksAt(world, affid).papers.get(pjid);
  return paper?.more?.till && paper.state === 'held' ? paper : undefined;
}

/** Unpaid: what the sale held goes back on the shelf. */
function drop(world: World, affid: string, pjid: number): void {
  const paper = waiting(world, affid, pjid);
  if (paper) post(booksAt(world, affid), { ...paper, state: 'void' });
  for (const code of codes(world)) if (code.affid === affid && code.pjid === pjid) code.status = 'INACTIVE';
}

/** The codes, those that have run out marked. */
function currentCodes(world: World): Code[] {
  for (const code of codes(world)) if (code.status === 'ACTIVE' && code.made + life < clock(world)) drop(world, code.affid, code.pjid);
  return codes(world);
}

function codeFor(world: World, external_id?: string): Code {
  const found = currentCodes(world).findLast((code) => (external_id ? code.external_id === external_id : code.status === 'ACTIVE'));
  if (!found) throw new BadRequest(`no QRIS code ${external_id ?? 'waits'}`);
  return found;
}

function newCode(world: World, affid: string, { id, total }: Readonly<Paper>): Code {
  const external_id = `qr-${String(id).padStart(8, '0')}-${randomUUID().slice(0, 8)}`;
  const code: Code = {
    external_id,
    affid,
    pjid: id,
    amount: Math.round(total),
    status: 'ACTIVE',
    qr_string: `00020101021226QRIS${external_id}5303360`,
    made: clock(world),
  };
  codes(world).push(code);
  return code;
}

export const qris = {
  routes: {
    'POST sales/appenjualanobat-batch/bayarpenjualan-qris-v3': ({ body, world }) => {
      need(body, { ...saleForm, cart: 'list' });
      if (body.model.pjjenis !== 'qris') throw new BadRequest('this saves QRIS sales only');
      return saveSale(body, body.cart, world);
    },
    // one sale has one code, however often it is asked for
    'POST sales/appenjualanobat-batch/qris-v3': ({ body, world }) => {
      need(body, { a: 'filled', reg: 'filled', id: 'number', user: 'filled', note: 'filled', device: 'filled' });
      const known = currentCodes(world).find((one) => one.affid === body.a && one.pjid === Number(body.id));
      const sale = waiting(world, body.a, Number(body.id));
      if (!sale) return { status: 0, message: 'Penjualan tidak ditemukan' };
      const code = known ?? newCode(world, body.a, sale);
      const { external_id, qr_string, amount } = code;
      return { status: 1, message: 'berhasil', qris: { external_id, qr_string, amount } };
    },
    'POST sales/appenjualanobat-batch/batal-qris': ({ body, world }) => {
      need(body, { a: 'filled', reg: 'filled', id: 'number' });
      const sale = booksAt(world, body.a).papers.get(Number(body.id));
      if (!sale?.more?.till) return { status: 0, message: 'Penjualan tidak ditemukan' };
      if (sale.state === 'booked') return { status: 0, message: 'Faktur QRIS sudah dibayar.' };
      drop(world, body.a, Number(body.id));
      return { status: 1, message: 'berhasil' };
    },
    'GET xendit/qr_codes/:external_id': ({ params, headers, world }) => {
      if (headers.authorization !== `Basic ${Buffer.from('development:').toString('base64')}`)
        return new Reply(401, { error_code: 'INVALID_API_KEY' });
      const code = currentCodes(world).find((one) => one.external_id === params.external_id);
      if (!code) return new Reply(404, { error_code: 'DATA_NOT_FOUND' });
      const { external_id, status, qr_string, amount } = code;
      return { external_id, status, qr_string, amount };
    },
  },
  door: {
    /** pay-qris { ReferenceId? }: the customer pays a code, the latest unless told. Gives its sale's number. */
    'pay-qris': ({ ReferenceId }: { ReferenceId?: string }, { world, office }) => {
      const code = codeFor(world, ReferenceId);
      const sale = waiting(world, code.affid, code.pjid);
      if (code.status !== 'ACTIVE' || !sale) throw new BadRequest(`code ${code.external_id} can't be paid any more`);
      code.status = 'INACTIVE';
      const books = booksAt(world, code.affid);
      post(books, { ...sale, state: 'booked' }, paidWith(sale.more!.till!.model, books, sale.shfid!), world.now);
      const node = `tra_penjualan/${code.affid}/${code.external_id}`;
      if (realtime(office).get(node)) realtime(office).update(node, { status: 'Sudah Dibayar' });
      return code.pjid;
    },
    /** expire-qris { ReferenceId? }: nobody paid in time. */
    'expire-qris': ({ ReferenceId }: { ReferenceId?: string }, { world }) => {
      const { affid, pjid } = codeFor(world, ReferenceId);
      drop(world, affid, pjid);
    },
  },
} satisfies Feature;
