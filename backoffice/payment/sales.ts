import { part } from '@backoffice/server/world';
import { tenants } from '@backoffice/world/people';

/** A stored sale, with the fields that its receipt tells. */
export type Sale = { affid: string; header: SaleHeader; detail: SaleLine[] };

export type SaleHeader = {
  pjid: number;
  uid: number;
  pjtanggal: string;
  pjnofaktur: string;
  pjjenis: 'tunai' | 'kartu' | 'kredit' | 'qris';
  shfid: number;
  pasid?: number;
  dokid?: number;
  pjresep?: string;
  pjdiskon?: number;
  pjdiskontext?: number;
  pjpromo?: number;
  pjdiskonpromo?: number;
  pjnominalpromo?: number;
  pjdp?: number;
  pjkartu?: number;
  pjkartucash?: number;
  pjtunai?: number;
  pjket?: string;
  pjstatus?: number;
  pjfakturpajak?: string;
  pjdeadline?: string;
  pjhari?: number;
  pjpajak?: number;
  pjpajaktext?: number;
  katid?: number;
  pjjaminantext?: number;
  pjbiaya?: number;
  pjtanggalcod?: string;
  pasnama?: string;
  pasalamat?: string;
  pastelp?: string;
  doknama?: string;
  username?: string;
  pasrm?: string;
  pasrmparent?: string;
  pasparentid?: number;
  nama_lengkap?: string;
};

export type SaleLine = {
  pjdid: number;
  obatid?: number;
  soid?: number;
  sonama?: string;
  pjdnama: string;
  pjdjumlah: number;
  pjdhargabeli?: number;
  pjdhpp?: number;
  pjdharganormal?: number;
  pjdhargajual?: number;
  /** All units together, less the discount. */
  hargajual: number;
  pjdsubtotal?: number;
  pjddiskon?: number;
  pjddiskontext: number;
  pjdtotal: number;
  pjdexpired?: string;
  /** A list as JSON text. */
  pjdnobatch?: string;
  pjdracikan?: string;
  pjdresep?: string;
  pjdtuslah?: number;
  pjdemba?: number;
  pjdket?: string;
  pjdflax: string;
  pjdflaxR?: string;
  pjdhrgid: string;
  pjdpoin?: string;
  gudid?: number;
  uid?: number;
  pjdhrgcombo?: number;
  obatnama?: string;
  obatjenis?: string;
  obatetiket?: string;
  obatsyarat?: string;
  tglexpired?: string;
};

export const saleTotal = ({ header, detail }: Sale): number =>
  detail.reduce((sum, line) => sum + line.pjdtotal, 0) -
  (header.pjdiskontext ?? 0) -
  (header.pjnominalpromo ?? 0) -
  (header.pjjaminantext ?? 0) +
  (header.pjpajaktext ?? 0) +
  (header.pjbiaya ?? 0);

/** The money that came in with a sale: on credit only the down payment. */
export const takings = (sale: Sale): number => (sale.header.pjjenis === 'kredit' ? (sale.header.pjdp ?? 0) : saleTotal(sale));

type Item = Partial<SaleLine> & { pjdnama: string; pjdjumlah: number; each?: number };

const lines = (items: Item[]): SaleLine[] =>
  items.map(({ each = 0, ...item }, index) => {
    const amount = each * item.pjdjumlah - (item.pjddiskontext ?? 0);
    return {
      pjdid: index + 1,
      hargajual: amount,
      pjddiskontext: 0,
      pjdtotal: amount,
      pjdflax: `obat${index}`,
      pjdhrgid: `${index}`,
      ...item,
    };
  });

/** All sales, the oldest first. Saving one adds it here. */
export const sales = part<Sale[]>((world) => {
  const { affid } = tenants(world).pharmacy;
  const by = { uid: 1, shfid: 31, username: 'budi', nama_lengkap: 'Budi Santoso' };
  return [
    {
      affid,
      header: {
        ...by,
        pjid: 77,
        pjtanggal: '2026-12-20 09:14:27',
        pjnofaktur: 'PJ2612200001',
        pjjenis: 'tunai',
        pjtunai: 100000,
        pjresep: '',
      },
      detail: lines([
        { pjdnama: 'Paracetamol 500 mg', sonama: 'strip', pjdjumlah: 2, each: 6500, pjdnobatch: '["PCT2408"]' },
        { pjdnama: 'Vitamin C 500 mg', sonama: 'botol', pjdjumlah: 1, each: 35000, pjddiskontext: 1000, pjdnobatch: '["VC2501","VC2503"]' },
      ]),
    },
    {
      affid,
      header: {
        ...by,
        pjid: 78,
        pjtanggal: '2026-12-20 10:41:03',
        pjnofaktur: 'PJ2612200002',
        pjjenis: 'kartu',
        pjkartu: 60000,
        pjkartucash: 10000,
        pjket: 'BANK MANDIRI 4617 8890',
        pjresep: 'R-0142',
        pasnama: 'Siti Rahmawati',
        pasalamat: 'Jl. Cihampelas No. 88, Bandung',
        doknama: 'dr. Ratna Sari',
      },
      detail: lines([
        { pjdnama: 'Puyer Batuk Pilek', pjdjumlah: 10, pjdhrgid: 'racikan1', pjdflax: 'racikan1' },
        { pjdnama: 'Paracetamol 500 mg', sonama: 'tablet', pjdjumlah: 10, each: 650, pjdflax: 'racikan1' },
        { pjdnama: 'CTM 4 mg', sonama: 'tablet', pjdjumlah: 10, each: 350, pjdflax: 'racikan1' },
        { pjdnama: 'Ambroxol 30 mg', sonama: 'tablet', pjdjumlah: 10, each: 2000, pjdflax: 'racikan1' },
        { pjdnama: 'Amoxicillin 500 mg', sonama: 'strip', pjdjumlah: 2, each: 11250, pjdnobatch: '["AMX2411"]' },
        { pjdnama: 'Termometer Digital', sonama: 'pcs', pjdjumlah: 1, each: 17500 },
      ]),
    },
    {
      affid,
      header: { ...by, pjid: 79, pjtanggal: '2026-12-20 13:05:50', pjnofaktur: 'PJ2612200003', pjjenis: 'qris', pjresep: '' },
      detail: lines([{ pjdnama: 'Masker Medis', sonama: 'box', pjdjumlah: 3, each: 25000 }]),
    },
  ];
});
