import { type Feature, need } from '@backoffice/server/contract';
import { tenants } from '@backoffice/world/people';

export default {
  Mutation: {
    /** Only the pharmacy has a branch. */
    listCabang: (args, { world }) => {
      need(args, { a: 'filled', device: 'filled' });
      const { pharmacy } = tenants(world);
      if (args.a !== pharmacy.affid) return { status: 0, message: 'Tidak ada cabang', data: null };
      const branch = (cbid: string, appidcabang: string, domain: string, nama: string) => ({
        cbid,
        appidcabang,
        domain,
        nama,
        appidinduk: pharmacy.affid,
        cbstatus: '1',
        reg: pharmacy.app_reg,
        appjenis: pharmacy.app_jenis,
      });
      return {
        status: 1,
        message: 'berhasil',
        data: [branch('1', pharmacy.affid, pharmacy.domain, pharmacy.name), branch('2', '111', 'sehat2', 'Apotek Sehat Godean')],
      };
    },
  },
} satisfies Feature;
