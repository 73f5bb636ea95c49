import { type Feature, need } from '@backoffice/server/contract';

/** Province, city, districts. */
const regions = `
32 Jawa Barat: 3273 Kota Bandung: Coblong, Cicendo, Lengkong, Sukajadi
32 Jawa Barat: 3277 Kota Cimahi: Cimahi Selatan, Cimahi Tengah, Cimahi Utara
32 Jawa Barat: 3276 Kota Depok: Beji, Cimanggis, Sukmajaya
34 DI Yogyakarta: 3471 Kota Yogyakarta: Danurejan, Gondokusuman, Umbulharjo
34 DI Yogyakarta: 3404 Kabupaten Sleman: Depok, Mlati, Ngaglik
35 Jawa Timur: 3578 Kota Surabaya: Gubeng, Rungkut, Tegalsari`;

const places = regions
  .trim()
  .split('\n')
  .map((line) => {
    const [province = '', city = '', districts = ''] = line.split(': ');
    const split = (text: string) => [text.slice(0, text.indexOf(' ')), text.slice(text.indexOf(' ') + 1)] as const;
    return { province: split(province), city: split(city), districts: districts.split(', ') };
  });

/** Where a district lies; nothing for an unknown one. */
export function districtOf(idkecamatan: string) {
  const found = places.find(({ city, districts }) => districts.some((_, at) => idOf(city[0], at) === idkecamatan));
  if (!found) return undefined;
  const { province, city, districts } = found;
  const kecamatan = districts.find((_, at) => idOf(city[0], at) === idkecamatan)!;
  return { idprovinsi: province[0], provinsi: province[1], idkota: city[0], kota: city[1], idkecamatan, kecamatan };
}

const idOf = (city: string, at: number) => `${city}0${at + 1}`;

export default {
  routes: {
    'POST main/backend-tiket/findprovinsi': ({ body }) => {
      need(body, { a: 'filled', provinsiaktif: 'number' });
      const provinces = new Map(places.map(({ province }) => province));
      return { status: 1, data: [...provinces].map(([idprovinsi, provinsi]) => ({ idprovinsi, provinsi })) };
    },
    'POST main/backend-tiket/findkota-t': ({ body }) => {
      need(body, { a: 'filled', id: 'text' });
      return {
        status: 1,
        data: places.filter(({ province }) => province[0] === body.id).map(({ city: [idkota, kota] }) => ({ idkota, kota })),
      };
    },
    'POST main/backend-tiket/findkecamatan-t': ({ body }) => {
      need(body, { a: 'filled', id: 'text' });
      const found = places.find(({ city }) => city[0] === body.id);
      if (!found) return { status: 0, data: null };
      return { status: 1, data: found.districts.map((kecamatan, at) => ({ idkecamatan: idOf(body.id, at), kecamatan })) };
    },
  },
} satisfies Feature;
