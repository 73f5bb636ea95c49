import { stored } from '@backoffice/cloud/storage';
import { conditions } from '@backoffice/dental/catalogue';
import { recordsOf } from '@backoffice/dental/feature';
import { plus } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';
import { launchImageLibrary, type Picture } from '#/core/device/pictures';
import { dentalPictures, pictureKey } from '#/dental/record/pictures';

import { careless } from './careless';

jest.mock('react-native-view-shot', () => ({ captureRef: async () => 'file:///drawing.png' }));
jest.mock('#/core/device/pictures', () => ({ addImageLocal: async () => ({}), launchImageLibrary: jest.fn() }));

const texts = { 'Keluhan Utama': 'rmkeluhanutama', Alergi: 'rmalergi', 'Bad Oral Habit': 'rmoral' } as const;
const teeth = { 'Gigi 18': 'rmuppright18', 'Gigi 21': 'rmuppleft21', 'Gigi 46': 'rmlowright46' } as const;
const fields = { ...texts, ...teeth };
type Label = keyof typeof fields;
const labels = Object.keys(fields) as Label[];
const isTooth = (label: Label) => label in teeth;
const fracture = conditions.find(({ modtsingkatan }) => modtsingkatan === 'cfr')!.id;
const slots = ['rmfotoA1', 'rmfotoA2', 'rmfotoA3'] as const;

/** What has to be in the record of a visit. Of a tooth that he has given up nobody knows which try has arrived. */
type Chart = { kunid: number; kunnomer: string; pasnama: string; holds: Map<Label, string[]>; photos: Set<string> };

careless('a dentist who changes his mind, and a colleague in the same records', {
  saves: /^mKl|^PUT/,
  known: /InsertPasien/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const rina = users(office.world).find(({ username }) => username === 'rina')!;
    const { visits, customers } = booksOf(office.world, rina);
    const all = recordsOf(office.world, rina);
    const beginRecord = ({ kunid }: Chart) =>
      all.push({ rmid: all.length + 1, kunid, locked: false, tgl: '', fields: {}, charted: new Map() });

    const today = [...visits.values()].filter(({ at }) => at?.startsWith(office.world.today)).map(({ pasid }) => pasid);
    const others = [...customers.values()].filter(({ pasid }) => !today.includes(pasid));
    const chartOf = (who: number, day: number): Chart => {
      const { pasid, pasnama } = others[who]!;
      const kunid = Math.max(...visits.keys()) + 1;
      const kunnomer = `KJ ${kunid}/A`;
      const at = `${plus(office.world.today, day)} 08:00:00`;
      visits.set(kunid, { kunid, kunnomer, at, pasid, dokid: 4, polid: 2, status: 'waiting', note: '' });
      return { kunid, kunnomer, pasnama, holds: new Map(), photos: new Set() };
    };
    // the last patient came yesterday, too
    const charts = [chartOf(0, 0), chartOf(1, 0), chartOf(2, 0), chartOf(2, -1)];
    charts.slice(2).forEach(beginRecord);

    const files = stored(office.world);
    const keyOf = (name: string) => `kora/${dentalPictures.customPrefix.public}${pictureKey(name)}`;
    /** Which photo it is: a stored file holds its name on the phone. */
    const photoIn = (name: string) => files.get(keyOf(name))?.data.toString() ?? name;

    let chart = charts[0]!;
    let count = 0;
    const wanted = new Map<Label, string>();
    let newPhoto: string | undefined;
    let wrongPhoto: string | undefined;
    /** What a colleague has entered since the record was opened. */
    const unread = new Map<Label, string>();
    /** Photos whose picture didn't load: he can't tell whether they are gone. */
    const unseen = new Set<string>();

    const decide = (label: Label) => {
      const before = wanted.get(label) ?? chart.holds.get(label)?.[0];
      const text = isTooth(label) ? luck.pick(['non', 'une']) : `${chart.pasnama} ${++count}`;
      wanted.set(label, before && luck.chance(0.5) ? '' : text);
    };

    const recordOf = ({ kunid }: Chart) => all.find((row) => row.kunid === kunid);
    /** Whether there was a record when he pressed the button. */
    let hadRecord = false;
    // whoever writes before the app looks at the record is seen by it
    network.meanwhile = (name) => {
      // not every server refuses the second one
      if (/InsertPasien/.test(name) && hadRecord) wrong('doubled', `${chart.kunnomer} gets a record, and had one`);
      if (!/PasienDetail|^PUT/.test(name) || !luck.chance(0.3)) return;
      const other = luck.chance(0.5) ? chart : luck.pick(charts);
      const mine = other === chart;
      const row = recordOf(other);
      const label = luck.pick(labels);
      const album = slots.flatMap((slot) => row?.fields[slot] || []);
      // one that the dentist has just taken is left to him
      const old = album.filter((name) => photoIn(name) !== newPhoto);
      const keep = (photos: string[]) => slots.forEach((slot, at) => (row!.fields[slot] = photos[at] ?? ''));
      note(`a colleague is at ${label} of ${other.kunnomer}`);
      if (!row) beginRecord(other);
      else if (luck.chance(0.5) && !(mine && wanted.has(label) && isTooth(label))) {
        const entry = isTooth(label) ? 'cfr' : `Kolega ${++count}`;
        const text = row.fields[fields[label]] && luck.chance(0.5) ? '' : entry;
        row.fields[fields[label]] = text;
        if (isTooth(label)) row.charted.set(label.slice(-2), text ? [fracture] : []);
        other.holds.set(label, [text]);
        if (mine) unread.set(label, text);
      } else if (album.length === slots.length || (old.length && luck.chance(0.3))) {
        const gone = luck.pick(old);
        keep(album.filter((name) => name !== gone));
        other.photos.delete(photoIn(gone));
      } else {
        const photo = `file:///kolega/${++count}`;
        files.set(keyOf(`${count}.jpeg`), { type: 'image/jpeg', data: Buffer.from(photo) });
        keep([...album, `${count}.jpeg`]);
        other.photos.add(photo);
      }
    };

    /** What a colleague has entered, and he has read and given up. */
    const replaced = new Map<Label, string>();
    const save = async () => {
      hadRecord = Boolean(recordOf(chart));
      await phone.press('Simpan', luck.chance(0.2) ? 2 : 1);
      if (network.troubled && luck.chance(0.1)) await phone.hurry(() => phone.reads('Loading...'));
      const asked = () => phone.reads('Ganti isian orang lain?');
      const until = () => phone.until(() => asked() || (!phone.reads('Loading...') && (phone.reads('OK') || !phone.reads('Bagian Gigi'))));
      for (await until(); asked(); await until()) {
        const label = labels.find((one) => phone.reads(new RegExp(`^${one}\\s+Isian orang lain: `)))!;
        const theirs = unread.get(label) ?? '';
        if (luck.chance(0.5) && phone.reads(new RegExp(`Isian orang lain: ${theirs}`))) {
          if (await phone.press('Ya')) replaced.set(label, theirs);
        } else if (await phone.press('Tidak')) wanted.delete(label);
      }
      note(`reads ${phone.texts.slice(0, 3).join(' | ')}`);
    };

    async function examine(label: Label, code: string) {
      const opens = !phone.reads('Bagian Gigi') && (await phone.press(label));
      await phone.until(() => phone.reads('Pilih Kondisi Gigi') || phone.reads('Coba lagi') || phone.reads('OK'));
      if ((await phone.press('OK')) || (await phone.press('Coba lagi'))) return;
      // he adds to what was found, or begins anew
      const adds = opens && code && luck.chance(0.5);
      if (!adds) await phone.press('Reset');
      if (code) {
        await phone.press('Pilih Kondisi Gigi');
        await phone.until(() => phone.reads(/^une - /) || phone.reads('Coba lagi'));
        if (!(await phone.press(new RegExp(`^${code} - `)))) return void (await phone.press('Tutup'));
      }
      const before = chart.holds.get(label) ?? [''];
      const after = adds ? before.map((found) => [...found.split('-').filter(Boolean), code].join('-')) : [code];
      chart.holds.set(label, [...before, ...after]);
      await save();
      if (!(await phone.press('OK'))) chart.holds.set(label, after);
      else if (luck.chance(0.3)) return decide(label);
      else if (!luck.chance(0.3) || !(await closeTooth())) return;
      wanted.delete(label);
    }
    const closeTooth = async () => {
      const closes = await phone.press('TUTUP');
      await phone.press('Ya');
      return closes;
    };

    const slot = (at: number) => `Foto Sebelum Diperiksa ${at + 1}`;
    const seen = () => {
      const read = phone.texts;
      return slots.map((_, at) => photoIn(decodeURIComponent(read[read.indexOf(slot(at)) + 1]!.replace(/^http.*\/|\?.*/g, ''))));
    };
    async function choose(at: number, what: string) {
      await phone.press(slot(at));
      await phone.until(() => phone.reads('Cancel'));
      return phone.press(what);
    }
    async function choosePhotos() {
      await phone.pass(3000);
      if (wrongPhoto && isNew('wrong photo', wrongPhoto)) {
        const at = seen().indexOf(wrongPhoto);
        if (at >= 0) await choose(at, 'Hapus Gambar');
        else unseen.add(wrongPhoto);
        await phone.pass(500);
      }
      const there = seen();
      // it may wait behind those of a colleague
      if (!newPhoto || there.includes(newPhoto) || phone.reads(slot(slots.length))) return;
      jest.mocked(launchImageLibrary).mockResolvedValue({ didCancel: false, assets: [{ uri: newPhoto } as Picture] });
      for (const at of slots.keys()) {
        await choose(at, 'none');
        const free = !phone.reads('Hapus Gambar');
        await phone.press(free ? 'Choose from Library…' : 'Cancel');
        if (free) return;
        // what doesn't load may be this one: then he takes it twice
        if (!there[at]!.startsWith('file:')) unseen.add(newPhoto);
      }
      // there is no room for it
      newPhoto = undefined;
    }

    /** What is on the screen already; he doesn't enter it again. */
    const entered = new Map<string, string>();
    const isNew = (what: string, wish = '') => entered.get(what) !== wish && entered.set(what, wish);

    await phone.signIn('rina');
    return {
      begin() {
        chart = luck.pick(charts);
        entered.clear();
        unread.clear();
        replaced.clear();
        wanted.clear();
        for (const label of labels) if (luck.chance(0.3)) decide(label);
        newPhoto = luck.chance(0.4) ? `file:///${chart.kunnomer}/${++count}` : undefined;
        wrongPhoto = chart.photos.size === slots.length || luck.chance(0.3) ? luck.pick([...chart.photos]) : undefined;
        note(`${chart.pasnama}, ${chart.kunnomer}: wants ${[...wanted].join(' | ')}, photo ${newPhoto}, not ${wrongPhoto}`);
      },
      open: () => phone.open('menuRekamMedisGigiIndex'),
      async act() {
        if (await phone.press('OK')) return false;
        if (!phone.reads('Simpan')) {
          entered.clear();
          // a busy server says that there is nothing
          if (phone.reads('Tidak ada Data')) await phone.pull();
          if (!(await phone.press('Coba lagi'))) await phone.press(new RegExp(`^(Periksa|Ubah) ${chart.pasnama}`));
          await phone.until(() => phone.reads('Simpan') || phone.reads('Coba lagi'), 70_000);
          unread.clear();
          return false;
        }
        const tooth = [...wanted].find(([label]) => isTooth(label));
        if (phone.reads('Bagian Gigi')) {
          await (tooth ? examine(...tooth) : closeTooth());
          return false;
        }
        await phone.until(() => !phone.reads(/^Memuat Riwayat/));
        if (phone.texts.filter((text) => text.startsWith('KJ ')).at(-1) !== chart.kunnomer) {
          // the patient's visits are side by side
          if (!(await phone.press(chart.kunnomer))) await phone.press('Kembali');
          if (await phone.press('Ya')) wrong('misreported', 'what was told as saved is not saved');
          await phone.until(() => !phone.reads('Loading...'));
          unread.clear();
          return false;
        }
        if (tooth) {
          await examine(...tooth);
          return false;
        }
        if (!phone.reads('Alergi')) await phone.press('Data Medis Umum');
        for (const [label, text] of wanted) {
          if (!isNew(label, text)) continue;
          if (phone.reads(unread.get(label) || 'nothing')) unread.delete(label);
          await phone.type(label, text);
        }
        if (!phone.reads(slot(0))) await phone.press('Foto');
        if (isNew('photos', [newPhoto, wrongPhoto].join())) await choosePhotos();
        await save();
        if (phone.reads(/berhasil disimpan|^Data sama/)) {
          for (const [label, text] of wanted) {
            const theirs = unread.get(label);
            const stays = recordOf(chart)?.fields[fields[label]] === theirs;
            if (theirs && !stays && replaced.get(label) !== theirs)
              wrong('lost', `${theirs} at ${label} of ${chart.kunnomer}, which nobody has read`);
            if (!stays) chart.holds.set(label, [text]);
            // he sees it in the form
            else wanted.delete(label);
          }
          unread.clear();
          if (wrongPhoto) chart.photos.delete(wrongPhoto);
          if (phone.reads(/tidak muat lagi/)) {
            await phone.press('OK');
            await choose(slots.length, 'Hapus Gambar');
            newPhoto = undefined;
            return false;
          }
          if (phone.reads(/belum tersimpan/)) return false;
          if (newPhoto) chart.photos.add(newPhoto);
          return true;
        }
        for (const label of wanted.keys()) if (luck.chance(0.2)) decide(label);
        if (newPhoto && !wrongPhoto && luck.chance(0.3)) [newPhoto, wrongPhoto] = [undefined, newPhoto];
        return false;
      },
      check() {
        for (const { kunid, kunnomer, holds, photos } of charts) {
          const [row, second] = all.filter((one) => one.kunid === kunid);
          if (second) wrong('doubled', `${kunnomer} has two records`);
          for (const label of labels) {
            const [is, possible] = [row?.fields[fields[label]]?.replace('sou', '') ?? '', holds.get(label) ?? ['']];
            if (!possible.includes(is)) wrong('lost', `${label} of ${kunnomer} is "${is}", not "${possible.join('" or "')}"`);
          }
          const stands = (album: string[]) => album.filter((photo) => !unseen.has(photo)).sort();
          const [are, should] = [stands(slots.flatMap((name) => row?.fields[name] || []).map(photoIn)), stands([...photos])];
          if (String(are) !== String(should)) wrong('lost', `photos of ${kunnomer} are ${are}, not ${should}`);
        }
      },
    };
  },
});
