import { randomUUID } from 'node:crypto';

import { realtime } from '@backoffice/cloud/realtime';
import { BadRequest, type Feature, need, Reply } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';

import { putBack, type takeCart } from './cart';
import { type Sale, sales, saleTotal } from './sales';
import { saleForm, saveSale } from './saving';

type Waiting = { sale: Sale; taken: Exclude<ReturnType<typeof takeCart>, string> };
type Code = { external_id: string; pjid: number; status: 'ACTIVE' | 'INACTIVE'; qr_string: string; amount: number; expires: number };

/** Sales that hold their stock until they are paid. */
const waiting = part<Map<number, Waiting>>(() => new Map());
/** The payment gateway's codes. */
const codes = part<Code[]>(() => []);

const life = 30 * 60_000;

/** Unpaid: what the sale held goes back on the shelf. */
function drop(world: World, pjid: number): void {
  const found = waiting(world).get(pjid);
  if (found) putBack(world, found.sale.affid, found.sale.detail[0]?.gudid ?? 1, found.taken);
  waiting(world).delete(pjid);
  for (const code of codes(world)) if (code.pjid === pjid) code.status = 'INACTIVE';
}

/** The codes, those that have run out marked. */
function currentCodes(world: World): Code[] {
  for (const code of codes(world)) if (code.status === 'ACTIVE' && code.expires < Date.now()) drop(world, code.pjid);
  return codes(world);
}

function codeFor(world: World, external_id?: string): Code {
  const found = currentCodes(world).findLast((code) => (external_id ? code.external_id === external_id : code.status === 'ACTIVE'));
  if (!found) throw new BadRequest(`no QRIS code ${external_id ?? 'waits'}`);
  return found;
}

export const qris = {
  routes: {
    'POST sales/appenjualanobat-batch/bayarpenjualan-qris-v3': ({ body, world }) => {
      need(body, { ...saleForm, cart: 'list' });
      if (body.model.pjjenis !== 'qris') throw new BadRequest('this saves QRIS sales only');
      return saveSale(body, body.cart, world, (sale, taken) => waiting(world).set(sale.header.pjid, { sale, taken }));
    },
    // one sale has one code, however often it is asked for
    'POST sales/appenjualanobat-batch/qris-v3': ({ body, world }) => {
      need(body, { a: 'filled', reg: 'filled', id: 'number', user: 'filled', note: 'filled', device: 'filled' });
      const found = waiting(world).get(Number(body.id));
      if (!found || found.sale.affid !== body.a) return { status: 0, message: 'Penjualan tidak ditemukan' };
      let code = currentCodes(world).find((one) => one.pjid === Number(body.id));
      if (!code) {
        const external_id = `qr-${String(found.sale.header.pjid).padStart(8, '0')}-${randomUUID().slice(0, 8)}`;
        const amount = Math.round(saleTotal(found.sale));
        code = {
          external_id,
          amount,
          pjid: found.sale.header.pjid,
          status: 'ACTIVE',
          qr_string: `00020101021226QRIS${external_id}5303360`,
          expires: Date.now() + life,
        };
        codes(world).push(code);
      }
      const { external_id, qr_string, amount } = code;
      return { status: 1, message: 'berhasil', qris: { external_id, qr_string, amount } };
    },
    'POST sales/appenjualanobat-batch/batal-qris': ({ body, world }) => {
      need(body, { a: 'filled', reg: 'filled', id: 'number' });
      if (sales(world).some(({ affid, header }) => affid === body.a && header.pjid === Number(body.id)))
        return { status: 0, message: 'Faktur QRIS sudah dibayar.' };
      drop(world, Number(body.id));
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
      const found = waiting(world).get(code.pjid);
      if (code.status !== 'ACTIVE' || !found) throw new BadRequest(`code ${code.external_id} can't be paid any more`);
      code.status = 'INACTIVE';
      waiting(world).delete(code.pjid);
      sales(world).push(found.sale);
      const node = `tra_penjualan/${found.sale.affid}/${code.external_id}`;
      if (realtime(office).get(node)) realtime(office).update(node, { status: 'Sudah Dibayar' });
      return code.pjid;
    },
    /** expire-qris { ReferenceId? }: nobody paid in time. */
    'expire-qris': ({ ReferenceId }: { ReferenceId?: string }, { world }) => drop(world, codeFor(world, ReferenceId).pjid),
  },
} satisfies Feature;
