import { part, type World } from '@backoffice/server/world';
import { tenants } from '@backoffice/world/people';

/** A cashier's shift; open as long as it has no `shftutup`. */
export type Shift = {
  affid: string;
  shfid: number;
  /** The cashier, and who takes over: a user, or somebody's name. */
  uid: number;
  shfuid: number | null;
  shfuser: string | null;
  shfkode: string;
  shfbuka: string;
  shftutup: string | null;
  shfawal: number;
  shfakhir: number;
  shfnote: string;
  shfpenjualan: number;
  shfreturpenjualan: number;
  shfpembayaranpiutang: number;
};

/** What an open shift starts with. */
export const nothingSold = {
  shfuid: null,
  shfuser: null,
  shftutup: null,
  shfakhir: 0,
  shfnote: '',
  shfpenjualan: 0,
  shfreturpenjualan: 0,
  shfpembayaranpiutang: 0,
};

/** The pharmacy's owner has a shift open; nobody else. */
export const shifts = part<Shift[]>((world) => [
  {
    affid: tenants(world).pharmacy.affid,
    shfid: 31,
    uid: 1,
    shfuid: 2,
    shfuser: null,
    shfkode: 'SHF-031',
    shfbuka: '2026-12-20 07:58:12',
    shftutup: '2026-12-20 15:02:44',
    shfawal: 200000,
    shfakhir: 466500,
    shfnote: 'Kurang Rp 4.000, uang kembalian pelanggan.',
    shfpenjualan: 117000,
    shfreturpenjualan: 6500,
    shfpembayaranpiutang: 160000,
  },
  {
    ...nothingSold,
    affid: tenants(world).pharmacy.affid,
    shfid: 32,
    uid: 1,
    shfkode: 'SHF-032',
    shfbuka: '2026-12-21 07:55:30',
    shfawal: 200000,
  },
]);

export const openShifts = (world: World, affid: string, uid: number): Shift[] =>
  shifts(world).filter((shift) => shift.affid === affid && shift.uid === uid && !shift.shftutup);

/** Debts paid and goods brought back during a shift. */
export const shiftMovements = part(() => ({
  payments: [{ shfid: 31, piudotanggal: '2026-12-20 11:30:00', pjnofaktur: 'PJ2611180007', pasnama: 'Yanto Wibowo', piudobayar: 160000 }],
  returns: [
    {
      shfid: 31,
      retpjotanggal: '2026-12-20 14:20:10',
      pjnofaktur: 'PJ2612190012',
      pjdnama: 'Paracetamol 500 mg',
      retdpjojumlah: 1,
      pjdkonversi: 1,
      sonama: 'strip',
      retdpjoharga: 6500,
      retdpjopotongan: 0,
      retdpjototal: 6500,
      retpjopajak: 0,
      retpjodiskon: 0,
    },
  ],
}));
