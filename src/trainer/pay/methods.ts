import type { ApolloClient } from '@apollo/client';

import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import { joinUrl, postForm } from '#/core/server/post';
import { branch } from '#/core/stage/branch';
import { providers } from '#/trainer/look';

import { mCheckoutDana, mCheckoutGopay, mCheckoutLinkAja, mCheckoutOVO } from './documents';

export type Metode = 'qris' | 'ovo' | 'dana' | 'linkaja' | 'gopay';

/** What every checkout needs; each takes of it what its provider asks for. */
type Attempt = { ordno: string; total: number; notelp: string; uid_asal: number; uid_tujuan: number; utglreg: string };
type Checkout = Answer<{ checkout_url?: string | null }>;

type Method = {
  name: string;
  colour: string;
  phone?: true;
  /** Where the user pays: on a page of the provider's in the app, in another app, or with a code that the order shows. */
  then: 'page' | 'link' | 'detail';
  checkout: (client: ApolloClient, attempt: Attempt) => Promise<Checkout>;
  steps: string[];
};

const last = 'Jika anda tidak menyelesaikan pembayaran dalam jangka waktu yang ditentukan, pembayaran akan secara otomatis dibatalkan';
const next = 'Ikuti instruksi selanjutnya';

export const methods: Record<Metode, Method> = {
  qris: {
    name: 'QRIS',
    colour: providers.qris,
    then: 'detail',
    checkout: (_, { ordno, total }) =>
      postForm(joinUrl(branch.serverUrl, 'mob-payment-pela/checkout-qris'), { ordno, total }, { done: 'any' }),
    steps: [
      'Pastikan anda sudah menginstall aplikasi m-Banking atau e-Wallet yang mendukung pembayaran melalui QRIS',
      'Masuk ke menu pembayaran QRIS dengan melakukan scan QR Code',
      'Saat muncul konfirmasi, pilih "Ya"',
      'Biasanya anda akan diminta untuk menginputkan PIN / Password akun',
      next,
      last,
    ],
  },
  ovo: {
    name: 'OVO',
    colour: providers.ovo,
    phone: true,
    then: 'detail',
    checkout: (client, { ordno, total, notelp }) =>
      answerOf(client.mutate({ mutation: mCheckoutOVO, variables: { ordno, total, notelp } }), 'checkoutOVO', 'any') as Promise<Checkout>,
    steps: [
      'Pastikan anda sudah menginstall aplikasi OVO',
      'Inputkan No. Telepon yang sudah terdaftar pada aplikasi OVO anda',
      "Klik 'Bayar dengan OVO'",
      'Pembayaran akan diproses',
      'Anda akan menerima notifikasi terkait pembayaran OVO atau Buka aplikasi OVO secara manual',
      'Klik notifikasi tersebut untuk melakukan pembayaran',
      next,
      last,
    ],
  },
  dana: {
    name: 'Dana',
    colour: providers.dana,
    then: 'page',
    checkout: (client, { notelp: _, ...variables }) =>
      answerOf(client.mutate({ mutation: mCheckoutDana, variables }), 'checkoutDana', 'any'),
    steps: [
      'Anda akan diarahkan ke halaman DANA untuk menyelesaikan pembayaran',
      'Anda akan diminta untuk menginputkan No. Telepon, PIN akun DANA dan verifikasi OTP',
      'Maka akan ditampilkan informasi rincian pembayaran',
      'Lanjutkan proses pembayaran',
      next,
      last,
    ],
  },
  linkaja: {
    name: 'LinkAja',
    colour: providers.linkaja,
    phone: true,
    then: 'page',
    checkout: (client, variables) => answerOf(client.mutate({ mutation: mCheckoutLinkAja, variables }), 'checkoutLinkAja', 'any'),
    steps: [
      'Inputkan No. Telepon yang sudah terdaftar pada aplikasi LinkAja anda',
      "Klik 'Bayar dengan LinkAja'",
      'Anda akan diarahkan ke halaman LinkAja untuk menyelesaikan pembayaran',
      'Anda akan diminta untuk menginputkan PIN akun LinkAja dan verifikasi OTP',
      'Lanjutkan proses pembayaran',
      next,
      last,
    ],
  },
  gopay: {
    name: 'Gopay',
    colour: providers.gopay,
    then: 'link',
    checkout: (client, { ordno, total }) =>
      answerOf(client.mutate({ mutation: mCheckoutGopay, variables: { ordno, total } }), 'checkoutGopay', 'any'),
    steps: [
      'Pastikan anda sudah menginstall aplikasi Gojek',
      "Klik 'Bayar dengan Gopay'",
      'Anda akan diarahkan ke aplikasi Gojek untuk menyelesaikan pembayaran',
      'Anda akan diminta untuk menginputkan PIN akun Gopay',
      next,
      last,
    ],
  },
};
