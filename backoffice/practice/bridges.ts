import { BadRequest, type Feature, need } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';

import { doctorOf, linkAll, patientsOf } from './patients';

/** Visits that the insurer was told of. */
export const pcareVisits = part<Record<string, string>[]>(() => []);

type Person = { noKartu: string; noKTP: string; nama: string; sex: 'L' | 'P'; tglLahir: string; ketAktif: string };

/** Insured people who are no patients yet; one has stopped paying. */
export const strangers = part<Person[]>(() => [
  { noKartu: '0009990000001', noKTP: '3273015503920001', nama: 'Wulan Pertiwi', sex: 'P', tglLahir: '15-03-1992', ketAktif: 'AKTIF' },
  {
    noKartu: '0009990000002',
    noKTP: '3273010101800002',
    nama: 'Hadi Susanto',
    sex: 'L',
    tglLahir: '01-01-1980',
    ketAktif: 'PREMI BELUM LUNAS',
  },
]);

function insured(world: World, uid: string, type: string, number: string): Person | undefined {
  const patients = patientsOf(world, doctorOf(world, uid)).filter(({ pasnobpjs }) => pasnobpjs);
  const members: Person[] = patients.map((row) => ({
    noKartu: row.pasnobpjs!,
    noKTP: row.pasnoktp!,
    nama: row.pasnama,
    sex: row.pasjk === 'Laki-laki' ? 'L' : 'P',
    tglLahir: row.pastgllahir.split('-').reverse().join('-'),
    ketAktif: 'AKTIF',
  }));
  // the strangers' cards are theirs also once they are patients
  return [...strangers(world), ...members].find((one) => number === (type === 'nik' ? one.noKTP : one.noKartu));
}

const pcare = { a: 'filled', uid: 'filled' } as const;
const satuSehat = { reg: 'filled', a: 'filled', kl_id: 'filled', userid: 'filled' } as const;
const knows = ({ a, kl_id }: { a: string; kl_id: string }) => {
  if (a !== `vb38_${kl_id}`) throw new BadRequest(`"${a}" is no practice`);
};
const ok = { code: 200, message: 'OK' };

export const bridges = {
  routes: {
    'POST pcare/bpjs-jkn/get-data-pcare': ({ body }) => {
      need(body, { ...pcare, url: 'filled', services: 'filled' });
      const list = ['Umum', 'Gigi', 'KIA'].map((nmPoli, at) => ({ nmPoli: `Poli ${nmPoli}`, kdPoli: `00${at + 1}` }));
      return { metaData: ok, response: { count: list.length, list } };
    },
    'POST pcare/bpjs-jkn/get-pasien-bpjs': ({ body, world }) => {
      need(body, { ...pcare, tglPelayanan: 'filled', noKartu: 'number', type: 'filled', services: 'filled' });
      const member = insured(world, body.uid, body.type, body.noKartu);
      if (!member) return { metaData: { code: 204, message: 'NO_CONTENT' }, response: null };
      return {
        metaData: ok,
        response: {
          ...member,
          jnsPeserta: { nama: 'Karyawan Swasta' },
          golDarah: 'O',
          noHP: '081320099999',
          kdProviderPst: { kdProvider: '0114U163', nmProvider: 'Klinik Pratama Bandung' },
          hubunganKeluarga: 'Peserta',
        },
      };
    },
    'POST pcare/bpjs-jkn/add-pendaftaran-pcare': ({ body, world }) => {
      need(body, { ...pcare, data: 'record' });
      need(body.data, {
        kdProviderPeserta: 'filled',
        tglDaftar: 'filled',
        noKartu: 'number',
        kdPoli: 'filled',
        keluhan: 'text',
        kunjSakit: 'number',
        sistole: 'text',
        diastole: 'text',
        beratBadan: 'text',
        tinggiBadan: 'text',
        respRate: 'text',
        lingkarPerut: 'text',
        heartRate: 'text',
        rujukBalik: 'number',
        kdTkp: 'number',
      });
      if (!/^\d\d-\d\d-\d{4}$/.test(body.data.tglDaftar)) throw new BadRequest(`"${body.data.tglDaftar}" is no day`);
      if (insured(world, body.uid, 'bpjs', body.data.noKartu)?.ketAktif !== 'AKTIF')
        return { metaData: { code: 412, message: 'Peserta tidak aktif' }, response: null };
      pcareVisits(world).push(body.data);
      return { metaData: { code: 201, message: 'CREATED' }, response: { field: 'noUrut', message: `A${pcareVisits(world).length}` } };
    },
    'POST satusehat/satusehat-pasien/cari-id-satusehat-v2': ({ body }) => {
      need(body, { ...satuSehat, pasnoktp: 'text', pasnama: 'filled', pastgllahir: 'filled' });
      knows(body);
      // whoever has a national number is known there
      const known = /^\d{16}$/.test(body.pasnoktp);
      const entry = known ? [{ resource: { resourceType: 'Patient', id: `P02${body.pasnoktp.slice(-9)}` } }] : [];
      return { status: 1, message: 'ok', data: { resourceType: 'Bundle', total: entry.length, entry } };
    },
    'POST satusehat/satusehat-pasien/update-consent': ({ body }) => {
      need(body, { ...satuSehat, pasid_satusehat: 'filled' });
      knows(body);
      return { status: 1, message: 'ok' };
    },
    'POST satusehat/satusehat-pasien/sync-all-pasien': ({ body, world }) => {
      need(body, { a: 'filled', uid: 'filled' });
      linkAll(world, doctorOf(world, body.uid));
      return { status: 1, message: 'Sinkronisasi pasien berhasil' };
    },
  },
} satisfies Feature;
