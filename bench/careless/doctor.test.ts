import { pcareVisits, strangers } from '@backoffice/practice/bridges';
import { doctorOf, guardians, nextNumber, patientsOf, savePatient } from '@backoffice/practice/patients';
import { booksOf } from '@backoffice/world/outlets';

import { careless } from './careless';

const registration = 'menuRegistrasiPasienDokterPribadi';
const search = 'Cari No. WA / No. RM / Nama / Alamat Pelanggan';

careless('a private doctor who registers patients, their guardians and their visits', {
  saves: /pasien-v2\/(create|update)|kunjungan-v2|add-pendaftaran/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const { world } = office;
    const doctor = doctorOf(world, '8');
    let people = 100;
    /** A name and a national number that nobody else has. */
    const somebody = (who: string) => {
      people += 1;
      return { name: `${who} ${people}`, nik: `32730101019${String(people).padStart(5, '0')}` };
    };
    const newcomer = () => {
      const { name, nik } = somebody('Pasien');
      const noKartu = `000777${nik.slice(-7)}`;
      strangers(world).push({ noKartu, noKTP: nik, nama: name, sex: 'P', tglLahir: '15-03-1992', ketAktif: 'AKTIF' });
      return { name, nik, noKartu, guardian: somebody('Wali'), phone: '', allergy: `Susu ${people}`, visits: 0 };
    };
    const known: ReturnType<typeof newcomer>[] = [];
    let patient: (typeof known)[number];
    let complaint = '';
    /** What he hasn't been told as done yet. */
    const due = { visit: false, guardian: false };
    /** What the insurer asks for came in time. */
    let hasSeen = false;
    /** What he read when the visit was made. */
    let told = '';
    /** The form is a new patient's. */
    let isNew = false;

    const rows = () => patientsOf(world, doctor).filter(({ pasnoktp }) => pasnoktp === patient.nik);
    const visits = () => {
      const ids = rows().map(({ pasid }) => pasid % 100_000);
      return [...booksOf(world, doctor).visits.values()].filter(({ pasid }) => ids.includes(pasid));
    };
    const insured = () => pcareVisits(world).filter(({ noKartu }) => noKartu === patient.noKartu);

    network.meanwhile = (name) => {
      // not beside a new patient's allergies: the doctor has just typed them
      const [row] = /mobile-pasien/.test(name) && !isNew && luck.chance(0.3) ? rows() : [];
      if (row) {
        patient.allergy = `Obat ${luck.upTo(1000)}`;
        const { pasnama, pasrm, pasjk, pastgllahir, pasalamat, pastelp, pasid } = row;
        savePatient(world, doctor, { pasnama, pasrm, pasjk, pastgllahir, pasalamat, pastelp, pasalergi: patient.allergy }, pasid);
        note(`his assistant writes down ${patient.allergy}`);
      }
      if (!network.troubled || !/pasien-v2.create/.test(name) || !luck.chance(0.1)) return;
      const { name: pasnama, nik: pasnoktp } = somebody('Tamu');
      savePatient(world, doctor, { pasnama, pasnoktp, pasrm: nextNumber(world, doctor), pastgllahir: '1990-01-01' });
      note('his assistant registers a patient, too');
    };

    const changeMind = () => {
      if (luck.chance(0.15)) Object.assign(patient, { guardian: somebody('Wali') });
      if (luck.chance(0.15)) Object.assign(patient, { phone: `0812${luck.upTo(1e6)}` });
    };
    /** What is stored of a patient who is typed in again, he may leave out. */
    const fill = async (label: string, text: string, name: string) => {
      const isStored = phone.reads('Tambah Pasien Baru') && rows()[0]?.[name] === text;
      // the number of whoever was chosen from the list
      const isOther = /^\d/.test(phone.texts[phone.texts.lastIndexOf(label) + 1] ?? '');
      if (!isStored || isOther || luck.chance(0.5)) await phone.type(label, text);
    };
    const fillGuardian = async () => {
      due.guardian = true;
      await phone.type('Nama Lengkap', patient.guardian.name);
      await fill('NIK', patient.guardian.nik, 'pennik');
      await fill('No. Telepon', patient.phone, 'pentelp');
    };
    const answered = async () => {
      const takes = () => phone.reads('Loading...');
      if (network.troubled && takes() && luck.chance(0.1)) await phone.hurry(takes);
      return phone.until(() => !takes());
    };
    /** False when the list doesn't come. */
    const choose = async (label: string, name: string) => {
      if (!(await phone.press(new RegExp(`^${label} Pilih`)))) return true;
      await phone.until(() => phone.reads(name) || phone.reads('Tidak ada data'), 65_000);
      return (await phone.press(name)) || ((await phone.press('Kembali')) && false);
    };

    async function saveForm() {
      isNew = phone.reads('Tambah Pasien Baru');
      if (isNew) {
        await phone.type('No. NIK', patient.nik);
        await phone.type('Nama Pasien', patient.name);
        await fill('No. BPJS', patient.noKartu, 'pasnobpjs');
        await fill('Alergi Obat', patient.allergy, 'pasalergi');
        if (luck.chance(0.3)) await phone.type('No. RM', String(500_000 + luck.upTo(1e5)));
        for (const [label, name] of Object.entries({ Provinsi: 'Jawa Barat', Kota: 'Kota Bandung', Kecamatan: 'Coblong' }))
          if (!(await choose(label, name))) return;
      }
      // no, it isn't the mother who came
      if (luck.chance(0.2) && (await phone.press(/^Hubungan dengan pasien lain/))) {
        await phone.until(() => phone.reads(/ Thn$/) || phone.reads('Coba lagi'), 70_000);
        if (!(await phone.press(/ Thn$/))) await phone.press('Kembali');
      }
      changeMind();
      await fillGuardian();
      await phone.press('Simpan', luck.chance(0.2) ? 2 : 1);
      await answered();
      while (phone.reads(/orang yang sama|^Pasien .* lahir pada/)) {
        await phone.press('Ya');
        await answered();
      }
      if (!phone.reads('Simpan') && !phone.reads('OK')) due.guardian = false;
      // he gives up, and types the patient in again without a look at the list
      if (!phone.reads(/Mungkin sudah tersimpan/) || !luck.chance(0.7)) return;
      for (const button of ['OK', 'Kembali', 'Ya', 'Tambah Pasien']) await phone.press(button);
    }
    async function find() {
      await phone.type(search, patient.name);
      await phone.until(() => phone.reads(/^Sudah tidak ada data|^Data tidak ditemukan/) || phone.reads('Coba lagi'), 70_000);
      if (await phone.press('Coba lagi')) return phone.pass(luck.upTo(30_000));
      if (!phone.reads(`Ubah ${patient.name}`)) await phone.press('Tambah Pasien');
      else await phone.press(!due.visit || luck.chance(0.2) ? `Ubah ${patient.name}` : patient.name);
    }
    async function register() {
      isNew = false;
      changeMind();
      await fillGuardian();
      if (luck.chance(0.3)) complaint = `Batuk ${luck.upTo(100)}`;
      hasSeen = phone.reads('Keluhan');
      await phone.type('Keluhan', complaint);
      await phone.press('Daftar Kunjungan', luck.chance(0.2) ? 2 : 1);
    }
    /** He looks at the insurer's pages, or at his practice's, and answers. */
    async function answer() {
      await network.arrive();
      const isVisit = phone.reads(/^Kunjungan pasien ini/);
      const isThere = (isVisit ? visits() : insured()).length === patient.visits;
      await phone.press(isThere ? 'Tidak' : 'Ya');
      if (!isVisit || !isThere) return;
      await phone.until(() => phone.reads(/^Apakah kunjungan/));
      await phone.press('Ya');
      due.visit = false;
      await phone.until(() => phone.reads('Belum ada pasien') || phone.reads('OK'), 200_000);
      if (phone.reads('Belum ada pasien')) due.guardian = false;
    }

    await phone.signIn('drratna');
    const stated = () => JSON.stringify({ patient, complaint, rows: rows(), visits: visits(), insured: insured() });
    return {
      begin() {
        patient = known.length && luck.chance(0.5) ? luck.pick(known) : newcomer();
        if (!known.includes(patient)) known.push(patient);
        patient.visits += 1;
        told = '';
        Object.assign(due, { visit: true, guardian: true });
        note(`${patient.name} comes`);
      },
      open: () => phone.open(registration),
      async act() {
        await answered();
        if (phone.reads('OK')) {
          const said = phone.texts.join(' | ');
          note(`reads ${said}`);
          if (said.includes('Berhasil membuat kunjungan')) {
            told = said;
            Object.assign(due, { visit: false, guardian: said.includes('[TP000') });
            // he has read it, but the app doesn't know
            if (luck.chance(0.1)) phone.close();
          }
          await phone.press('OK');
          if (said.includes('pilih "Tidak"')) await phone.press('Tidak');
        }
        if (!due.visit && !due.guardian) return true;
        if (phone.reads(/Belum ada, kirim lagi/)) await answer();
        // he is in the list after all
        else if (phone.reads(/Tetap buat pasien baru\?$/)) for (const button of ['Tidak', 'Kembali', 'Ya']) await phone.press(button);
        else if (phone.reads(/Lanjutkan\?$|satu kunjungan lagi\?$/)) await phone.press('Ya');
        else if (phone.reads(/^Daftar poli/) && hasSeen && luck.chance(0.5)) await phone.press('Ya');
        else if (phone.reads(/^Tidak dapat memeriksa|^Daftar poli/)) {
          await phone.press('Tidak');
          await phone.pass(luck.upTo(60_000));
        } else if (phone.reads('Simpan')) await saveForm();
        else if (!due.visit && (await phone.press('Simpan Pasien'))) {
          await answered();
          due.guardian = phone.reads('OK');
        } else if (phone.reads('Status pasien')) await find();
        else if (due.visit && phone.reads('Daftar Kunjungan') && phone.reads(patient.name)) await register();
        else if (!(await phone.press('Kosongkan'))) await phone.press('Pilih Pasien');
        return false;
      },
      check() {
        const [row, ...more] = rows();
        if (!row || visits().length < patient.visits || insured().length < patient.visits) return wrong('lost', stated());
        if (more.length || visits().length > patient.visits || insured().length > patient.visits) return wrong('doubled', stated());
        const { guardian, phone: pentelp } = patient;
        const his = {
          pasnama: patient.name,
          pasnobpjs: patient.noKartu,
          pasalergi: patient.allergy,
          pennama: guardian.name,
          pennik: guardian.nik,
          pentelp,
          pentgllahir: '',
        };
        if (Object.entries(his).some(([name, text]) => row[name as keyof typeof row] !== text)) return wrong('misreported', stated());
        const numbers = guardians(world).flatMap(({ pasid, person }) => (pasid === row.pasid ? [person.pennik] : []));
        if (new Set(numbers).size < numbers.length) return wrong('doubled', `guardians ${numbers.join()}`);
        const { pcare } = visits().at(-1)!;
        const record = pcare ? pcareVisits(world)[Number(pcare.slice(1)) - 1]! : undefined;
        const isOther = told && !told.includes('tetap tercatat') && record?.keluhan !== complaint;
        if (record && (record.noKartu !== patient.noKartu || isOther)) wrong('misreported', stated());
      },
    };
  },
});
