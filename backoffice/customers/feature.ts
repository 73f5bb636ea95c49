import type { Feature } from '@backoffice/server/contract';

import { addCustomer, addDoctor, listCustomers, listDoctors, proposeRecordNumber } from './customers';

export default {
  Query: {
    TransaksiPasienList: ({ inputTransaksiRegPasien }, call) => listCustomers(inputTransaksiRegPasien, call),
    TransaksiDokterList: ({ inputTransaksiRegDokter }, call) => listDoctors(inputTransaksiRegDokter, call),
    cekCustomrm: ({ inputTransaksiRegPasien }, call) => proposeRecordNumber(inputTransaksiRegPasien, call),
  },
  Mutation: {
    Transaksipasienregrm: ({ inputTransaksiRegPasien }, call) => addCustomer(inputTransaksiRegPasien, call),
    TransaksiDokterRegV2: ({ inputTransaksiRegDokter }, call) => addDoctor(inputTransaksiRegDokter, call),
  },
} satisfies Feature;
