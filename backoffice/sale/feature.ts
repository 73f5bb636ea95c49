import { BadRequest, type Feature, need } from '@backoffice/server/contract';
import { booksAt, booksOf } from '@backoffice/world/outlets';
import { ownTenant, postedBy, users } from '@backoffice/world/people';
import { openShift } from '@backoffice/world/shifts';

import { checkDiscount, lockDiscount, unlockDiscount } from './discounts';
import { findByCode, priceInUnit, searchItems, searchTemplates, templateParts, unitsOf } from './lookups';
import { blockedMenus, type Notice, type Settings, settingsOf } from './settings';

const identity = { a: 'filled', reg: 'filled', uid: 'filled' } as const;

export default {
  Query: {
    customAll: ({ inputMenu }, { world, user }) => {
      if (inputMenu.kl_id !== user.tenant.kl_id) throw new BadRequest(`kl_id must be "${user.tenant.kl_id}"`);
      return { items: settingsOf(world, user.tenant.affid).features.map((cst_id) => ({ cst_id })) };
    },
    PengaturanxBank: ({ inputTransaksi }, { world, user }) => {
      const { tax, serviceFee, packagingFee } = settingsOf(world, ownTenant(user, inputTransaksi).affid);
      const listbank = [...booksOf(world, user).accounts.values()].filter(({ group }) => group === 'bank');
      return { status: 1, pengaturan: [{ stgppn: tax, stgtuslah: serviceFee, stgemba: packagingFee }], listbank };
    },
    UtilStokOpnameLoadGudang: ({ inputUtils }, { world, user }) => [...booksOf(world, user, inputUtils.affid).warehouses.values()],
    TransPencarianObatbatchPjV2: ({ inputTransaksi }, call) => searchItems(inputTransaksi, call),
    TransPencarianRacikan: ({ inputTransaksi }, call) => searchTemplates(inputTransaksi, call),
    TransRacikanDetail: ({ inputTransaksi }, call) => templateParts(inputTransaksi, call),
  },
  Mutation: {
    mTransPencarianObatbatchPjV2BarcodeKode: ({ inputTransaksi }, call) => findByCode(inputTransaksi, call),
    TransSatuanObat: ({ inputTransaksi }, call) => {
      const { serviceFee, packagingFee } = settingsOf(call.world, inputTransaksi.affid);
      return { status: 1, satuan: unitsOf(inputTransaksi, call), pengaturan: { stgemba: packagingFee, stgtuslah: serviceFee } };
    },
    TransUbahHargabatchV2: ({ inputTransaksi }, call) => priceInUnit(inputTransaksi, call),
    mSellingInfoThirdParty: ({ inputTransaksi }, { world, user }) => {
      const { affid } = ownTenant(user, inputTransaksi);
      if (!settingsOf(world, affid).sellingInfo) return { status: 0, message: '' };
      const captions = {
        title: 'Order Baru',
        description: 'Ada <b>order baru</b> dari toko online yang menunggu konfirmasi Anda.',
        btnAccept: 'Lihat Order',
        btnDenied: 'Nanti Saja',
        deniedDescription: 'Apakah anda yakin untuk mengabaikan order baru?',
      };
      return { status: 1, message: 'berhasil', captions };
    },
    mutcekMn: ({ inputStateMenu: { mnnama } }, { world }) => {
      const blocked = blockedMenus(world).get(mnnama);
      return blocked
        ? { status: true, menu: { mnnama, mnstatus: 1, mnheader: blocked.header, mntitle: blocked.title, mnmessage: blocked.message } }
        : { status: false, menu: null };
    },
    qrisLoadBiaya: ({ a }, { world, user }) => settingsOf(world, ownTenant(user, { affid: a }).affid).qris,
    qrisPaymentTolak: ({ appid }, { user }) => ownTenant(user, { affid: appid }) && { status: 1, message: 'berhasil' },
    cekAksesDiskon: ({ cekdiskon }, call) => checkDiscount(cekdiskon, call),
    openAksesDiskon: ({ cekdiskon }, call) => unlockDiscount(cekdiskon, call),
    closeAksesDiskon: ({ cekdiskon }, call) => lockDiscount(cekdiskon, call),
  },
  routes: {
    'POST main/appenjualanobat-batch/get-stg-promo': ({ world, body }) => {
      need(body, { a: 'filled', reg: 'filled' });
      return { status: 1, data: settingsOf(world, body.a).promotion };
    },
    // a user without a warehouse of their own: an answer without a body
    'POST sales/appenjualanobat-batch/pengaturan-gudang': ({ world, body }) => {
      need(body, identity);
      const gudid = settingsOf(world, postedBy(world, body).tenant.affid).ownWarehouse[body.uid];
      return gudid ? { gudid } : null;
    },
    'POST main/apgudang/view': ({ world, body, query }) => {
      need(body, { a: 'filled', reg: 'filled' });
      const found = booksAt(world, body.a).warehouses.get(Number(query.id));
      if (!found) throw new BadRequest(`no warehouse ${String(query.id)}`);
      return found;
    },
    'POST sales/appenjualanobat-batch/datasales': ({ world, body }) => {
      need(body, identity);
      const { tenant } = postedBy(world, body);
      return users(world)
        .filter((user) => user.tenant === tenant && user.active)
        .map((user) => ({ user_id: Number(user.id), nama_lengkap: user.name }));
    },
    'POST main/apgantishift/index': ({ world, body }) => {
      need(body, { a: 'filled', id: 'filled', reg: 'filled' });
      const user = postedBy(world, { ...body, uid: body.id });
      const shift = openShift(booksOf(world, user), Number(user.id));
      return { status: shift ? 1 : 0, data: shift ? [{ shfid: shift.shfid, shfkode: shift.shfkode }] : [] };
    },
  },
  door: {
    /** sale-settings { a: '101', features: [82, 109], tax: 11 } */
    'sale-settings': ({ a, ...changes }: Partial<Settings> & { a: string }, { world }) => void Object.assign(settingsOf(world, a), changes),
    /** block-menu { menu: 'menuGantishift', header, title, message }; without a message it is open again */
    'block-menu': ({ menu, ...notice }: { menu: string } & Partial<Notice>, { world }) =>
      void (notice.message ? blockedMenus(world).set(menu, notice as Notice) : blockedMenus(world).delete(menu)),
  },
} satisfies Feature;
