/*
 * Turns the papers of the books into the answers that the apps read: list rows, whole orders,
 * orders waiting for an answer, histories and complaints. Each view joins the paper with what
 * storeOrder tells of it, and most add the customer and the items from the outlet's books. Nothing
 * here changes an order. Captions come from the same table that the order steps use, so a new
 * status needs its caption there.
 */
import { patients } from '@backoffice/engagement/chat';
import { BadRequest } from '@backoffice/server/contract';
import type { World } from '@backoffice/server/world';
import type { Books, Line, Paper } from '@backoffice/world/books';
import { cameAt, movesFor } from '@backoffice/world/facts';
import { itemOf } from '@backoffice/world/items';
import { tenants } from '@backoffice/world/people';

import { captions, platforms, storeOrder } from './orders';
import { nostrOf } from './schedules';

/**
 * Both readers replace the caption of 2 with the courier's own name in capitals.
 */
const deliveries = { 1: 'Ambil Di Apotek', 2: 'Kurir', 3: 'Diantar Kurir Apotek' };

/**
 * The tenants are searched by affid, not by their key; an unknown outlet is a bad request, not an
 * empty name.
 */
function tenantAt(world: World, affid: string) {
  const found = Object.values(tenants(world)).find((one) => one.affid === affid);
  if (!found) throw new BadRequest(`no tenant "${affid}"`);
  return found;
}

/** Who has ordered, as the marketplace knows them: its chats call the same people by the same number. */
function customerOf(books: Books, { party = 0 }: Readonly<Paper>) {
  // An order without a party, or with one the books do not know, still gets a customer: a general
  // name and empty contact details.
  const { pasnama = 'Pelanggan', pasalamat = '', pastelp = '' } = books.customers.get(party) ?? {};
  // The chats are matched by name alone, and the first of that name wins. Whoever is not among
  // them gets 1000 plus the party, so an unmatched party 2 becomes 1002.
  const [known] = Object.entries(patients).find(([, name]) => name === pasnama) ?? [];
  // Only a comma followed by a space divides the text: "A, B, C" gives street A and city B, and
  // the rest is dropped. Without such a comma the city is empty.
  const [street = '', city = ''] = pasalamat.split(', ');
  return { uid: Number(known ?? 1000 + party), name: pasnama, phone: pastelp, street, city };
}

/**
 * The phone goes out twice, as base64 and as plain text. District, province and postcode are the
 * same for every customer; only street and city come from the books.
 */
const addressOf = (books: Books, paper: Readonly<Paper>) => {
  const { name, phone, street, city } = customerOf(books, paper);
  return {
    namaalamat: 'Rumah',
    namapenerima: name,
    alamatlengkap: street,
    kecamatan: 'Coblong',
    kota: city,
    provinsi: 'Jawa Barat',
    kodepos: '40132',
    notelp: Buffer.from(phone).toString('base64'),
    notelp_decrypt: phone,
  };
};

/** An order in the lists. */
export function rowOf(world: World, a: string, books: Books, paper: Readonly<Paper>) {
  const { platform, platformNo } = storeOrder(paper);
  const { uid, name } = customerOf(books, paper);
  // The date is when the order came, which stays the same when handing it over posts the sale with
  // a later time. A platform number without an entry in the table leaves nametp undefined.
  return {
    pjnofaktur: paper.no,
    pjidfendro: platformNo,
    pjnamaapotek: tenantAt(world, a).name,
    pjtanggal: cameAt(paper),
    pjstatus: paper.status,
    ketstatus: captions[paper.status!],
    pjid: paper.id,
    appid: a,
    uid,
    fotoapotek: null,
    nama_lengkap: name,
    logo: null,
    pjsoaid: platform,
    nametp: platforms[platform],
  };
}

/**
 * Taken in two calls: the first fixes the order, the second fits straight into map, whose index
 * becomes the line's position.
 */
const itemRow =
  (a: string, books: Books, paper: Readonly<Paper>) =>
  ({ obatid, qty, price, total }: Line, at: number) => {
    const { obatnama, obatfoto } = itemOf(books, obatid);
    // Stock moves name their line by the same position, so lines must keep their order. A line
    // without moves gives the text "[]".
    const batches = movesFor(books, paper).filter(({ line }) => line === at);
    return {
      pjdid: paper.id * 100 + at,
      pjid: paper.id,
      posgrobatid: obatid,
      obatid,
      appid: a,
      pjdnama: obatnama,
      pjdjumlah: qty,
      pjdhargajual: price,
      pjdsubtotal: total,
      obatfoto,
      pjdket: at ? '' : 'Mohon dibungkus rapi',
      pjdtuslah: 0,
      pjdemba: 0,
      pjdnobatch: JSON.stringify(batches.map(({ batch }) => `${batch.nobatch} (${batch.expired})`)),
    };
  };

/** A medicine order, whole. */
export function detailOf(world: World, a: string, books: Books, paper: Readonly<Paper>) {
  const store = storeOrder(paper);
  const { uid, name } = customerOf(books, paper);
  // Only 33 and 34, sent back and complaint closed, have a return shipment to show; a complaint
  // that is merely raised, refused or accepted has none.
  const returned = paper.status! >= 33 && paper.status! <= 34;
  // The list row is spread in, so list and detail agree on number, date and status. The service is
  // filled for an outside courier only, and a collected order has no address number. Whether there
  // is a complaint is read from its stored text, not from the status.
  return {
    ...rowOf(world, a, books, paper),
    ...addressOf(books, paper),
    pjdelivery: store.delivery,
    pjkurir: store.delivery === 2 ? store.courier.toUpperCase() : deliveries[store.delivery],
    kurir: store.courier,
    service: store.delivery === 2 ? 'REG' : '',
    pjnoresi: store.waybill,
    pjidorderkurir: store.booking,
    pjurlkurir: store.page,
    idalamat: store.delivery === 1 ? null : paper.party,
    pelanggan: { nama_lengkap: name, uid, logo: null },
    obat: paper.lines.map(itemRow(a, books, paper)),
    totalbarang: paper.lines.length,
    grandtotal: paper.total,
    pjongkir: store.shipping,
    pjbayar: paper.total,
    pjnominalpromo: 0,
    pjdompi: 0,
    pjmetodebayar: 'Transfer Bank',
    pjbiaya: 0,
    pjbiayalayanan: 0,
    pjpajak: 0,
    isKomplain: store.complaint ? 1 : 0,
    pjnoresikomplain: returned ? 'JP9988776655' : '',
    pjkurirkomplain: returned ? 'J&T' : '',
    pjkettolak: store.refusal,
    pjketpembatalan: store.cancelling,
    pjfotobuktikirim: store.proof,
    stg: { stgexpired1: 1 },
  };
}

/** A home-care order, whole. */
export function careOf(world: World, a: string, books: Books, paper: Readonly<Paper>) {
  const { slots, refusal, cancelling } = storeOrder(paper);
  const { name, app_jenis } = tenantAt(world, a);
  // Without a doctor the look-up uses 0, the number that stands for the outlet itself in the
  // schedules. If nobody is found, dokter stays undefined.
  const doctor = books.doctors.get(paper.dokid ?? 0);
  // Refusal and cancelling share one field, and the refusal wins if both are filled. A line
  // without a slot of its own takes the first one, which matters for orders with usual details:
  // they have a single slot however many lines there are.
  return {
    ...addressOf(books, paper),
    pjid: paper.id,
    pjstatus: paper.status,
    ketstatus: captions[paper.status!],
    pjnofaktur: paper.no,
    pjtanggal: cameAt(paper),
    pjkettolak: refusal || cancelling,
    pjmetodebayar: 'Transfer Bank',
    pjdjumlah: paper.lines.length,
    pjdompi: 0,
    grandtotal: paper.total,
    obat: paper.lines.map(({ obatid, price, total }, at) => ({
      pjdnama: itemOf(books, obatid).obatnama,
      pjdharganormal: price,
      pjdhargajual: price,
      pjdtotal: total,
      pjdtanggalmulai: (slots[at] ?? slots[0])?.[0],
      pjdtanggalakhir: (slots[at] ?? slots[0])?.[1],
      pjdket: '',
    })),
    dokter: doctor && { pgdokid: doctor.dokid, doknama: doctor.doknama, dokspesialis: doctor.dokspesialis },
    apotek: {
      apt_nama: name,
      apt_alamat: 'Jl. Merdeka No. 1',
      apt_kota: 'Bandung',
      kl_nama: name,
      kl_alamat: 'Jl. Merdeka No. 1',
      kl_kota: 'Bandung',
      app_jenis: Number(app_jenis),
    },
  };
}

/** What the phones show while an order waits for its answer. */
export function incomingOf(world: World, a: string, books: Books, paper: Readonly<Paper>) {
  const { platform, platformNo, delivery, courier, shipping, slots } = storeOrder(paper);
  const { name, phone, city } = customerOf(books, paper);
  const isHomecare = paper.channel === 'homecare';
  const doctor = books.doctors.get(paper.dokid ?? 0);
  // Home care is counted in hours, so its unit is fixed instead of read from the item. Only its
  // lines carry doctor and times, as spreading false adds nothing; where no doctor is found, the
  // outlet's name stands in.
  return {
    appid: a,
    isHomecare,
    nametp: platforms[platform],
    nama_lengkap: name,
    logo: 'UserDefault.png',
    notelp_user_decrypt: phone,
    pjnofaktur: paper.no,
    pjidfendro: platformNo,
    pjtanggal: cameAt(paper),
    namapenerima: name,
    notelp_alamat_decrypt: phone,
    kota: city,
    pjkurir: delivery === 2 ? courier.toUpperCase() : deliveries[delivery],
    pjongkir: shipping,
    pjsoaid: platform,
    itemObat: paper.lines.map(({ obatid, qty, price, total }, at) => ({
      pjdnama: itemOf(books, obatid).obatnama,
      pjdjumlah: qty,
      satuan: isHomecare ? 'Jam' : itemOf(books, obatid).sold.sonama,
      pjdhargabeli: price,
      subtotal: total,
      pjdket: '',
      obatfoto: itemOf(books, obatid).obatfoto,
      ...(isHomecare && {
        dokid: paper.dokid ?? 0,
        doknama: doctor?.doknama ?? tenantAt(world, a).name,
        obatkode: doctor && nostrOf(doctor),
        pjdtanggalmulai: slots[at]?.[0],
        pjdtanggalakhir: slots[at]?.[1],
      }),
    })),
  };
}

/** Kept behind the outlets' clocks, which are seven hours ahead of it. */
const serverTime = (at: string) =>
  new Date(Date.parse(`${at.replace(' ', 'T')}Z`) - 7 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ');

/**
 * The previous status is the last log entry but one, or 0 when there are fewer than two. The paper
 * is put together again because storeOrder needs it whole. Times are moved back seven hours, so a
 * step at 03:00 is told as 20:00 of the day before.
 */
export const historyOf = ({ id, log = [], status, ...paper }: Readonly<Paper>) => ({
  status: 1,
  message: '',
  data: { pjstatus: status, pjjenis: storeOrder({ id, log, status, ...paper }).delivery, statusSebelum: log.at(-2)?.status ?? 0 },
  detailStatus: log.map((step, at) => ({
    spid: id * 100 + at,
    pjid: id,
    spstatus: step.status,
    spcreated: serverTime(step.at),
    spketerangan: captions[step.status],
  })),
});

/** Every item of an order that its customer complains about; the pictures lie on the server that was asked. */
export const complaintOf = (a: string, books: Books, paper: Readonly<Paper>, host = '') =>
  paper.lines.map((line, at) => {
    // The complaint belongs to the order, so its text is repeated on every item. The first picture
    // is numbered by item, starting at 1; the second is shared by all.
    const { obatnama, obatfoto, sold } = itemOf(books, line.obatid);
    return {
      pjdnama: obatnama,
      pjdhargajual: line.price,
      pjdjumlah: line.qty,
      sonama1: sold.sonama,
      obatfoto,
      appid: a,
      pjdkomplain: storeOrder(paper).complaint,
      pjdgb1: '',
      pjdgb2: `http://${host}/patient/foto/komplain-${at + 1}.png`,
      pjdgb3: `http://${host}/patient/foto/komplain-kotak.png`,
      pjdkomplainalasan: '',
      pjstatus: paper.status,
    };
  });
