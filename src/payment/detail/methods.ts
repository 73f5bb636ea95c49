import { readAmount } from '#/core/format/numbers';
import type { Invoice } from '#/sale/types';

export type Method = Invoice['pjjenis'];

export const methodNames: Record<Method, string> = { tunai: 'TUNAI', kartu: 'KARTU', kredit: 'PIUTANG', qris: 'QRIS' };

/** The methods that the tenant takes. */
export const getJenisPembayaran = (stgqrisaktif: number): Method[] => [
  'tunai',
  'kartu',
  'kredit',
  ...(stgqrisaktif === 1 ? (['qris'] as const) : []),
];

/** What the invoice takes over when the cashier chooses a method. */
export function selectMethod(pjjenis: Method, total: number): Partial<Invoice> {
  const none = '0.00';
  const dueNow = { pjdeadline: new Date(), durasihari: '0' };
  switch (pjjenis) {
    case 'tunai':
      return { pjjenis, pjkartu: none, jmltunai: none, pjdp: none, bankid: '', ...dueNow };
    case 'kartu':
      return { pjjenis, pjtunai: none, pjdp: none, ...dueNow, pjkartu: String(total) };
    case 'kredit':
      return { pjjenis, pjtunai: none, pjkartu: none, jmltunai: none, bankid: '' };
    case 'qris':
      return { pjjenis };
  }
}

/** What keeps the invoice from being paid like this. */
export function paymentTrouble(invoice: Invoice, total: number): { title: string; message: string } | undefined {
  const [cash, card, cardCash, downPayment] = [invoice.pjtunai, invoice.pjkartu, invoice.jmltunai, invoice.pjdp].map(readAmount) as [
    number,
    number,
    number,
    number,
  ];
  const trouble = (message: string, title = '') => ({ title, message });
  switch (invoice.pjjenis) {
    case 'kredit':
      // a discount that came after it may have left the total below the down payment
      return downPayment >= total
        ? trouble('Pembayaran jenis PIUTANG, Uang muka tidak boleh sama dengan Total.', 'Proses Gagal')
        : undefined;
    case 'kartu':
      if (card <= 0) return trouble('Jumlah kartu tidak boleh kurang dari 1 Rupiah');
      if (total > card + cardCash) return trouble('Total pembayaran kurang!');
      return invoice.bankid === '' ? trouble('Harap pilih akun bank!') : undefined;
    case 'tunai':
      return total > cash ? trouble('Total pembayaran kurang!') : undefined;
    case 'qris':
      return undefined;
  }
}
