import { BadRequest, type Feature, type GraphCall } from '@backoffice/server/contract';
import { users } from '@backoffice/world/people';
import { uploadJson } from '@backoffice/world/uploads';

import { closeShift, colleagues, openShift, schedules, shiftOf, shiftTotals } from './cashier';
import { letterheads } from './outlets';
import { qris } from './qris';
import { type Sale, sales, saleTotal, takings } from './sales';
import { saveFromFile } from './saving';
import { shiftMovements, shifts } from './shifts';

const own = (affid: string, { user }: GraphCall) => {
  if (affid !== user.tenant.affid) throw new BadRequest(`tenant ${affid} is not the one that is signed in`);
  return affid;
};

const shiftSale = (sale: Sale) => ({ ...sale.header, total: saleTotal(sale), grand: takings(sale) });

function shiftView(a: string, id: number, { world }: GraphCall) {
  const userOf = (uid: number | null) => users(world).find((user) => user.id === String(uid));
  return shifts(world)
    .filter((shift) => shift.affid === a && shift.shfid === id)
    .map((shift) => ({
      ...shift,
      nama_lengkap: userOf(shift.uid)?.name,
      username1: userOf(shift.shfuid)?.username,
      kl_kota: letterheads(world)[a]?.kl_kota,
    }));
}

export default {
  Query: {
    StrukPenjualanbatchV2: ({ inputTransaksi: { affid, pjid } }, call) => {
      own(affid, call);
      const sale = sales(call.world).find((one) => one.affid === affid && one.header.pjid === pjid);
      if (!sale) throw new BadRequest(`no sale ${pjid}`);
      return {
        ...sale,
        promo: 'Terima kasih, semoga lekas sembuh',
        identitas: letterheads(call.world)[affid],
        setting: { dataFindPrinter: [{ stgterbilang1: 1, stgpromostatus1: 1, stgexpired1: null }] },
      };
    },
    getKopMobile: ({ InputgetKopMobile: { a } }, call) => ({ status: 1, data: letterheads(call.world)[own(a, call)] }),
    getViewtutup: ({ InputgetViewtutup: { a, id } }, call) => ({ status: 1, data: shiftView(own(a, call), id, call) }),
    getViewdetail: ({ InputgetViewdetail: { a, id } }, call) => {
      const ofShift = sales(call.world).filter((sale) => sale.affid === own(a, call) && sale.header.shfid === id);
      const { payments, returns } = shiftMovements(call.world);
      return {
        status: 1,
        data: shiftView(a, id, call),
        datapenjualan: ofShift.filter((sale) => sale.header.pjjenis !== 'qris').map(shiftSale),
        dataqris: ofShift.filter((sale) => sale.header.pjjenis === 'qris').map(shiftSale),
        datapiutang: payments.filter((payment) => payment.shfid === id),
        dataretur: returns.filter((one) => one.shfid === id),
      };
    },
    getShift: ({ InputgetShift }, call) => shiftOf(InputgetShift, call),
    cmbJadwalShift: ({ InputcmbJadwalShift: { a } }, call) => ({ status: 1, data: own(a, call) && schedules }),
    cmbUser: ({ InputcmbUser }, call) => colleagues(InputcmbUser, call),
  },
  Mutation: {
    postBukaShift: ({ InputpostBukaShift }, call) => openShift(InputpostBukaShift, call),
    getKeuangan: ({ InputgetKeuangan }, call) => shiftTotals(InputgetKeuangan, call),
    postTutupShift: ({ InputpostTutupShift }, call) => closeShift(InputpostTutupShift, call),
  },
  routes: {
    'POST sales/sys/upload-json': uploadJson,
    'POST sales/appenjualanobat-batch/bayarpenjualan-v3': saveFromFile(false),
    'POST sales/appenjualanobat-batch/bayarpenjualan-v3-tovra': saveFromFile(true),
    ...qris.routes,
  },
  door: qris.door,
} satisfies Feature;
