import fs from 'node:fs';
import path from 'node:path';

import { type Feature, type Handler, Reply, type Resolver } from '@backoffice/server/contract';
import { users } from '@backoffice/world/people';

/** What the sign-in screens show and offer beside the login itself. */

const picture =
  (name: string): Handler =>
  () =>
    new Reply(200, fs.readFileSync(path.join(__dirname, 'pictures', name)), { 'content-type': 'image/png' });

const texts: Record<string, [title: string, text: string]> = {
  'ravikamobile-terms-and-conditions/': [
    'Syarat dan Ketentuan Ravika Mobile',
    'Aplikasi ini dipakai untuk mencatat transaksi outlet Anda. Jaga kerahasiaan password Anda dan keluar dari akun saat ponsel dipakai orang lain.',
  ],
  'syarat-dan-ketentuan': [
    'Syarat dan Ketentuan',
    'Dokter bertanggung jawab atas kebenaran data dan dokumen yang dikirim saat registrasi.',
  ],
  'parcel/BTS-1001': ['Lacak Pengiriman', 'Paket BTS-1001 sedang menuju kota tujuan.'],
  privacy: ['Kebijakan Privasi', 'Data pasien hanya dipakai untuk pelayanan di tempat praktik Anda.'],
};

const page: Handler = ({ params }) => {
  const [title, text] = texts[params.rest ?? ''] ?? [];
  if (!title) return new Reply(404, 'no such page');
  const html = `<!doctype html><html lang="id"><meta name="viewport" content="width=device-width"><title>${title}</title>
<body style="font-family: sans-serif; margin: 20px; line-height: 1.5"><h1 style="font-size: 1.4em">${title}</h1><p>${text}</p>`;
  return new Reply(200, html, { 'content-type': 'text/html; charset=utf-8' });
};

const resetPassword: Resolver = ({ domain, email }, { world }) => {
  const user = users(world).find((one) => one.tenant.domain === domain.toLowerCase() && one.email === email.toLowerCase());
  const error = user
    ? { path: 'email', title: 'Berhasil', message: `Tautan untuk mengganti password telah dikirim ke ${user.email}` }
    : { path: 'email', title: 'Peringatan', message: 'Email tidak terdaftar pada domain ini' };
  return { gak: user ? 0 : 1, errors: [error] };
};

export const help = {
  Query: {
    Templatelogin: () => ({
      labelrequestdemo: 'Belum punya akun Ravika?',
      tombolrequest: JSON.stringify({ label: 'Minta Demo', styleBtn: {}, styleTxt: {}, styleBtnreq: {} }),
      tombolinfo: JSON.stringify({ styleBtn: { backgroundColor: '#3498DB', borderRadius: 5 }, styleTxt: { color: 'white' } }),
    }),
    infoEdukasi: ({ inputInfo }, { headers }) => {
      const origin = `http://${headers.host}`;
      const card = (imid: number, imgambar: string, imjudul: string, imketerangan: string) => ({
        imid,
        imgambar,
        imjudul,
        imketerangan,
        imkategori: 'edukasi',
        imurl: `${origin}/site/syarat-dan-ketentuan`,
        imtombol: 'Selengkapnya',
      });
      const info = [
        card(1, 'stok.png', 'Stok opname lebih cepat', 'Hitung stok per batch langsung dari ponsel, tanpa menutup apotek.'),
        card(2, 'resep.png', 'Resep dan racikan di kasir', 'Racikan dihitung otomatis beserta jasa dan embalasenya.'),
      ];
      return { status: 1, imguri: `${origin}/app/info/`, info: info.slice(inputInfo.offset, inputInfo.offset + inputInfo.limit) };
    },
  },
  Mutation: {
    Requestdemolink: (_, { headers }) => ({ reqdemouri: `http://${headers.host}/site/syarat-dan-ketentuan` }),
    ravkresetuser: resetPassword,
    zuRstUsrDctr: resetPassword,
  },
  open: ['Templatelogin', 'infoEdukasi', 'Requestdemolink', 'ravkresetuser', 'zuRstUsrDctr'],
  routes: {
    'GET site/*': page,
    'GET app/info/stok.png': picture('stok.png'),
    'GET app/info/resep.png': picture('resep.png'),
  },
} satisfies Feature;
