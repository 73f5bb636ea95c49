import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';

import { calendars } from '@backoffice/engagement/calendar';
import { posts } from '@backoffice/engagement/posts';
import { discussions, reviews } from '@backoffice/engagement/voices';
import { getHariV2, tglSpasi } from '#/core/format/dates';
import type { RouteName } from '#/core/navigation/types';

import { careless } from './careless';

/** What he wants to be read in the end, and how he enters it. */
type Wish = { text: string; enter: () => Promise<unknown> };
type Task = {
  screen: RouteName;
  /** A customer has something to say. */
  begin?: () => void;
  /** Lead from the list to the form. */
  way: (string | RegExp)[];
  /** Only the form has it. */
  field: string | RegExp;
  wish: () => Wish;
  save: string;
  /** What the back office holds, as his list writes it. */
  rows: () => string[];
};

careless('a shop keeper who writes posts and replies, opening hours and holidays', {
  saves: /^(jad(Opr|Lib)[TUH]|(insert|update)Status|actionTambah)/,
  async trade({ office: { world }, phone, luck, note, wrong }) {
    let count = 0;
    const two = (number: number) => String(number).padStart(2, '0');
    const pick = async (what: RegExp, value: string) => {
      jest.mocked(DateTimePickerAndroid.open).mockImplementation(({ onValueChange }) => onValueChange!({} as never, new Date(value)));
      await phone.press(what);
    };
    const text = (field: string) => ({
      field,
      wish: (): Wish => {
        const sentence = `Kalimat ${(count += 1)}`;
        return { text: sentence, enter: () => phone.type(field, sentence) };
      },
    });
    const shop = () => calendars(world).get('101')!;
    const hours = {
      screen: 'menuJadwalOperasionalIndex',
      field: /^Dari /,
      wish: () => {
        const day = getHariV2(1 + luck.upTo(7));
        const [from, to] = [luck.upTo(12), 12 + luck.upTo(12)].map((hour) => `${two(hour)}:${two(luck.upTo(60))}`);
        return {
          text: `${day} ${from} - ${to}`,
          enter: async () => {
            await phone.press(day);
            await pick(/^Dari /, `2000-01-01T${from}`);
            await pick(/^Sampai /, `2000-01-01T${to}`);
          },
        };
      },
      rows: () => shop().slots.map((one) => `${getHariV2(one.johari)} ${one.jojamawal.slice(0, 5)} - ${one.jojamakhir.slice(0, 5)}`),
    } as const;
    const holiday = {
      screen: 'menuJadwalLiburIndex',
      field: /^Tanggal Awal /,
      wish: () => {
        const [first, last] = [`2027-0${1 + luck.upTo(5)}`, `2027-0${6 + luck.upTo(4)}`].map((month) => `${month}-${10 + luck.upTo(18)}`);
        return {
          text: `${tglSpasi(first)} - ${tglSpasi(last)}`,
          enter: async () => {
            await pick(/^Tanggal Awal /, `${first}T00:00`);
            await pick(/^Tanggal Akhir /, `${last}T00:00`);
          },
        };
      },
      save: 'SIMPAN',
      rows: () => shop().holidays.map((one) => `${tglSpasi(one.jltanggalawal)} - ${tglSpasi(one.jltanggalakhir)}`),
    } as const;
    const post = {
      screen: 'menuListStatus',
      ...text('Ketik Informasi Status'),
      save: 'Simpan',
      rows: () => posts(world).map(({ status }) => status),
    } as const;
    const tasks: Task[] = [
      { ...hours, way: ['Tambah Jadwal'], save: 'Tambah Jadwal' },
      { ...hours, way: [/^Ubah /], save: 'Ubah Jadwal' },
      { ...holiday, way: ['Tambah Jadwal Libur'] },
      { ...holiday, way: [/^Ubah /] },
      { ...post, way: ['Tambah Status', 'Satu Status'] },
      { ...post, way: ['Ubah'] },
      {
        screen: 'menuDiskusiProduk',
        way: ['Apakah aman untuk ibu menyusui?'],
        ...text('Tulis komentar Anda'),
        save: 'Kirim',
        rows: () => discussions(world).flatMap(({ replies }) => replies.map(({ diskusi }) => diskusi)),
      },
      {
        screen: 'menuUlasanProduk',
        begin: () => void reviews(world).unshift({ ...reviews(world)[0]!, ulasanid: (count += 1), balasan: undefined }),
        way: ['balas Ulasan'],
        ...text('Balas Ulasan'),
        save: 'Simpan',
        rows: () => reviews(world).flatMap(({ balasan }) => balasan ?? []),
      },
    ];

    for (const review of reviews(world)) review.balasan ??= 'Terima kasih';

    await phone.signIn('budi');
    let task: Task;
    let before: string[];
    /** The last one is what he wants now. */
    let wishes: Wish[];
    /** Nothing that stands there already: nobody could tell it from his. */
    const newWish = () => {
      let wish: Wish;
      do wish = task.wish();
      while (before.includes(wish.text));
      return wish;
    };
    /** What he has read of it, or was told as saved. */
    let told: string;
    /** It stands there, and not only in the field that he types into. */
    const isThere = ({ text: wish }: Wish) =>
      phone.texts.some((one, at, all) => (one === wish || one === `Ubah ${wish}`) && all[at - 1] !== task.field);
    return {
      begin() {
        task = luck.pick(tasks);
        task.begin?.();
        before = task.rows();
        wishes = [newWish()];
        phone.isOpen = false;
        note(`${task.screen}: ${task.way.join(', ')}`);
      },
      open: () => phone.open(task.screen),
      async act() {
        await phone.until(() => !phone.reads('Memuat'));
        if (await phone.press(/^(ok|coba lagi)$/i)) {
          await phone.until(() => !phone.spins, 70_000);
          return false;
        }
        // a busy server says that there is nothing
        if (phone.reads(/tidak ditemukan|^Tidak ada Data$/)) {
          if (!(await phone.press('Muat ulang'))) await phone.pull();
          await phone.pass(2000);
        }
        const there = wishes.find(isThere);
        if (there) {
          told = there.text;
          return true;
        }
        if (phone.reads(/sudah dibalas$|^Tidak ada data$/)) await phone.press('Kembali');
        if (!phone.reads(task.field)) {
          for (const step of task.way) await phone.press(step);
          if (phone.reads('SUDAH DIBALAS')) await phone.press(luck.pick(['SUDAH DIBALAS', 'BELUM DIBALAS']));
          await phone.pass(2000);
          return false;
        }
        if (luck.chance(0.5)) wishes.push(newWish());
        const wish = wishes.at(-1)!;
        await wish.enter();
        await phone.press(task.save, luck.chance(0.2) ? 2 : 1);
        await phone.until(() => !phone.reads('Loading...'));
        note(`reads ${phone.texts.slice(-5).join(' | ')}`);
        // the keyboard has sent it already, and the list has to show it
        if (phone.reads('Diskusi tidak boleh kosong!')) {
          await phone.press('OK');
          for (let looks = 0; looks < 20 && !isThere(wish); looks++) await phone.press('Muat ulang').then(() => phone.pass(5000));
          return false;
        }
        told = wish.text;
        return !phone.reads(task.field) && !phone.reads(/^ok$|kesalahan/i);
      },
      check() {
        const rows = task.rows();
        const fresh = rows.filter((row) => !before.includes(row));
        const story = `told ${told}, there is ${fresh.join(' and ') || 'nothing new'}`;
        if (fresh.length > 1) wrong('doubled', story);
        else if (fresh[0] !== told) wrong(fresh.length ? 'misreported' : 'lost', story);
      },
    };
  },
});
