import { type Feature, need } from '@backoffice/server/contract';
import { tenants } from '@backoffice/world/people';

export default {
  Mutation: {
    listCabang: (args, { world }) => {
      need(args, { a: 'filled', device: 'filled' });
      const all = Object.values(tenants(world));
      if (!all.some(({ head }) => head === args.a)) return { status: 0, message: 'Tidak ada cabang', data: null };
      const rows = all.filter(({ affid, head }) => [affid, head].includes(args.a));
      return {
        status: 1,
        message: 'berhasil',
        data: rows.map(({ affid, domain, name, app_reg, app_jenis }, at) => ({
          cbid: String(at + 1),
          appidinduk: args.a,
          appidcabang: affid,
          cbstatus: '1',
          domain,
          reg: app_reg,
          appjenis: app_jenis,
          nama: name,
        })),
      };
    },
  },
} satisfies Feature;
