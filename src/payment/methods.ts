import { tglSpasiW0 } from '#/core/format/dates';
import { readAmount } from '#/core/format/numbers';
import type { ReceiptHeader } from '#/payment/print/receipt';
import type { Invoice } from '#/sale/types';

export type Method = Invoice['pjjenis'];

type Trouble = {
  title: string;
  message: string;
  /** The cashier may go on all the same. */
  question?: true;
};

/** What a receipt tells of the payment; the paper has no decimals in a `whole` amount. */
export type PaidRow = { label: string; text: string | null | undefined } | { label: string; amount: unknown; whole?: true };

type Way = {
  /** On its button. */
  name: string;
  /** On receipts. */
  paidBy: string;
  /** What the invoice takes over when the cashier chooses it. */
  choose: (total: number) => Partial<Invoice>;
  /** What keeps the invoice from being paid like this. */
  trouble: (invoice: Invoice, total: number) => Trouble | undefined;
  /** What the customer hands over, and gets change of. */
  handed: ('pjtunai' | 'pjkartucash' | 'pjkartu')[];
  rows: (header: ReceiptHeader, change: number) => PaidRow[];
};

const none = '0.00';
const dueNow = { pjdeadline: undefined, durasihari: '0' };
const short = { title: '', message: 'Total pembayaran kurang!' };

/** The ways to pay, in the order of their buttons. `MethodFields` has the fields of each. */
export const methods: Record<Method, Way> = {
  tunai: {
    name: 'TUNAI',
    paidBy: 'Tunai',
    choose: () => ({ pjkartu: none, jmltunai: none, pjdp: none, bankid: '', ...dueNow }),
    trouble: ({ pjtunai }, total) => (total > readAmount(pjtunai) ? short : undefined),
    handed: ['pjtunai'],
    rows: ({ pjtunai }, change) => [
      { label: 'Jumlah Tunai', amount: pjtunai },
      { label: 'Kembalian', amount: change },
    ],
  },
  kartu: {
    name: 'KARTU',
    paidBy: 'Kartu',
    choose: (total) => ({ pjtunai: none, pjdp: none, ...dueNow, pjkartu: String(total) }),
    trouble: ({ pjkartu, jmltunai, bankid }, total) => {
      const card = readAmount(pjkartu);
      if (card <= 0) return { title: '', message: 'Jumlah kartu tidak boleh kurang dari 1 Rupiah' };
      if (total > card + readAmount(jmltunai)) return short;
      return bankid === '' ? { title: '', message: 'Harap pilih akun bank!' } : undefined;
    },
    handed: ['pjkartucash', 'pjkartu'],
    rows: ({ pjkartucash, pjkartu, pjket }, change) => [
      { label: 'Jumlah Tunai', amount: pjkartucash },
      { label: 'Jumlah Kartu', amount: pjkartu },
      { label: 'Nm Bank / No Kartu', text: pjket },
      { label: 'Kembalian', amount: change, whole: true },
    ],
  },
  kredit: {
    name: 'PIUTANG',
    paidBy: 'Kredit',
    choose: () => ({ pjtunai: none, pjkartu: none, jmltunai: none, bankid: '' }),
    trouble: ({ pjdp }, total) => {
      const down = readAmount(pjdp);
      // a discount that came after it may have left the total below the down payment
      if (down >= total) return { title: 'Proses Gagal', message: 'Pembayaran jenis PIUTANG, Uang muka tidak boleh sama dengan Total.' };
      if (down > 0) return undefined;
      return { title: 'Konfirmasi Uang Muka 0', message: 'Apakah Anda akan menyimpan tanpa uang muka ?', question: true };
    },
    handed: [],
    rows: ({ pjdp, pjdeadline, pjhari }) => [
      { label: 'Uang Muka', amount: pjdp },
      // 20 - 01 - 2027 (30 hari)
      { label: 'Jatuh Tempo', text: pjdeadline && `${tglSpasiW0(pjdeadline)} (${pjhari ?? 0} hari)` },
    ],
  },
  qris: {
    name: 'QRIS',
    paidBy: 'QRIS / Dompet Digital',
    choose: () => ({}),
    trouble: () => undefined,
    handed: [],
    rows: () => [],
  },
};

/** The methods that the tenant takes. */
export const getJenisPembayaran = (stgqrisaktif: number): Method[] =>
  (Object.keys(methods) as Method[]).filter((method) => method !== 'qris' || stgqrisaktif === 1);

/** The method that a stored sale names; other apps of the tenant may know more. */
export const knownMethod = (pjjenis: string | null | undefined): Way | undefined =>
  (methods as Partial<Record<string, Way>>)[pjjenis ?? ''];
