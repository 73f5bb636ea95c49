import { empty } from '#/core/format/text';
import type { RouteName } from '#/core/navigation/types';
import { isOutlet } from '#/core/session/outlet';
import { branch } from '#/core/stage/branch';

import {
  entries,
  type Entry,
  entypo,
  fa,
  fa5,
  foundation,
  freeEntries,
  isWholesaler,
  type List,
  type MenuIcon,
  type MenuUser,
  pageEntries,
  trainerEntries,
  yielding,
} from './entries';

type Right = { mn_url: string; mn_kode: string; mn_nama: string };

export type MenuItem = MenuIcon & {
  mnnama: string;
  /** Empty for a section that only unfolds; the last name signs the user out. */
  mnroute: RouteName | '' | 'KeluarBrooo';
  params?: { url?: string; [param: string]: unknown };
  /** The stack that holds the route, when it isn't the home itself. */
  stack?: RouteName;
  /** A section's entries; one without is itself a link. */
  childmn?: MenuItem[];
};

const opens = (list: Entry[], right: string) => list.filter(({ rights }) => rights.includes(right));

/** What a right opens. */
function entriesOf({ mn_url, mn_kode }: Right): Entry[] {
  const byPath = opens(entries, mn_url);
  const byCode = opens(trainerEntries, mn_kode);
  const yields = byCode.length > 0 && yielding.includes(mn_url);
  return [...(byPath.length > 0 && !yields ? byPath : byCode), ...opens(pageEntries, mn_url)];
}

/** Puts the user's values into the places of an address. */
const fill = (address: string, user: MenuUser) => address.replace(/<(\w+)>/g, (_, key: keyof MenuUser) => encodeURIComponent(user[key]));

const webPage = (url: string, siteTitle: string) => ({
  url,
  siteTitle,
  showScrollIndicator: false,
  useBackHandler: true,
  translucent: true,
  useLoading: false,
  useHeader: false,
});

function itemOf({ label, icon, route, page }: Entry, name: string, user: MenuUser): MenuItem {
  return {
    ...icon,
    mnnama: label ?? name,
    mnroute: route,
    ...(page && { params: webPage(branch[page.base] + fill(page.address, user), page.title ?? name) }),
  };
}

/** The schedule of the doctor who is signed in; nothing when the linked doctor's record is damaged. */
const ownSchedule = ({ dataDokterPG }: MenuUser): MenuItem | undefined => {
  let doctor: Record<string, unknown> = { pgdokid: 0 };
  try {
    if (!empty(dataDokterPG)) doctor = (JSON.parse(dataDokterPG) as typeof doctor | null) ?? doctor;
  } catch (error) {
    console.log('linked doctor:', (error as Error).message);
    return undefined;
  }
  const { dokid, pgdokid, doknama, dokspesialis, doknostr, dokfoto } = doctor;
  return {
    ...fa('calendar'),
    mnnama: 'Jadwal Home Care',
    mnroute: 'detailJadwalHomeCare',
    stack: 'menuHomeCare',
    params: { dokid, pgdokid, doknama, dokspesialis, doknostr, dokfoto },
  };
};

const graphRights = ['/laporan-transaksi-pembelian-obat', '/laporan-penjualan-obat', '/lap-obatlaris'];

/** The menu of a user, from top to bottom: what the rights of the user's group open, in sections. */
export function ListMenu(user: MenuUser): MenuItem[] {
  if (!user.aksesMenu) return [];
  const rights = JSON.parse(user.aksesMenu) as Right[];
  const lists: Partial<Record<List, MenuItem[]>> = {};
  const add = (entry: Entry, name = '') => {
    if (!entry.needs || entry.needs(user)) (lists[entry.list] ??= [])[entry.position] = itemOf(entry, name, user);
  };
  for (const right of rights) for (const entry of entriesOf(right)) add(entry, right.mn_nama);
  for (const entry of freeEntries) add(entry);

  const slots: MenuItem[] = [];
  const link = (slot: number, mnnama: string, mnroute: RouteName, icon: MenuIcon) => (slots[slot] = { ...icon, mnnama, mnroute });
  const section = (slot: number, mnnama: string, icon: MenuIcon, items: MenuItem[] = []) => {
    // positions that nothing was put at are left out
    const childmn = items.filter(Boolean);
    if (childmn.length) slots[slot] = { ...icon, mnnama, mnroute: '', childmn };
  };

  const wholesaler = isWholesaler(user);
  const { app_jenis, gr_id, dokid, lvl } = user;
  if (!isOutlet(app_jenis, 'drugstore', 'wholesaler')) {
    const administers = gr_id === '0' && dokid !== '';
    if (administers || Number(dokid) > 0 || lvl === '1') link(1, 'Dashboard Dokter', 'screenDashboardDokter', fa5('clinic-medical'));
    if (administers) section(2, 'Manajemen Pasien', entypo('old-phone'), Object.assign([...(lists.store ?? [])], { 1: ownSchedule(user) }));
  }
  section(3, 'Pendaftaran Klinik', foundation('monitor'), lists.registration);
  section(4, 'Pelayanan Klinik', entypo('star'), lists.clinic);
  section(5, 'Billing Kasir', fa('money'), lists.clinicCashier);
  section(7, 'Transaksi', entypo('mobile'), lists.transactions);
  section(9, 'Utilitas', entypo('tools'), lists.utilities);
  if (wholesaler) {
    section(0, 'Master Data', fa5('plus'), lists.master);
    section(1, 'Purchase', fa5('recycle'), lists.purchase);
    section(2, 'Sales', fa('money'), lists.sales);
    section(3, 'Stock', fa5('print'), lists.stock);
    section(4, 'Laporan Keuangan', fa('money'), lists.finance);
    section(5, 'Laporan Statistik', fa5('chart-bar'), lists.statistics);
    section(6, 'Pesanan Online', fa('shopping-bag'), lists.ordersOnline);
  } else {
    section(10, 'Laporan Apotek', fa5('newspaper'), lists.reports);
    section(11, 'Laporan Keuangan', fa('money'), lists.finance);
    section(12, 'Pesan Obat Online', fa('percent'), lists.buyOnline);
  }
  section(14, 'Manajemen Order Online', entypo('old-phone'), lists.store);
  // a wholesaler's online orders may stand there already
  section(slots[6] ? 8 : 6, 'Data Obat', fa5('pills'), lists.items);
  if (!wholesaler && rights.some(({ mn_url }) => graphRights.includes(mn_url)))
    link(15, 'Laporan Grafik', 'menuGrafik', foundation('graph-trend'));
  section(16, 'KPI (Key Performance Indicator)', fa5('clipboard-list'), lists.kpi);
  section(17, 'Absensi Pegawai', fa5('tasks'), lists.attendance);
  section(18, 'Penggajian', fa5('money-check-alt'), lists.payroll);
  if (lvl === '1' || user.isWhiteList) section(19, 'Trainer', fa5('chalkboard-teacher'), lists.trainer);
  section(20, 'Sistem', fa5('cogs'), lists.system);
  return slots.filter(Boolean);
}
