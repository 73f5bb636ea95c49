import { BadRequest, type Feature, need } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import { tenants, users } from '@backoffice/world/people';

/** Applications of doctors who want an account for their own practice. */
export const applications = part<Record<string, string>[]>(() => []);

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

const modelFields = {
  password_hash: 'filled',
  username: 'filled',
  nama_lengkap: 'filled',
  email: 'filled',
  ket_suspend: 'filled',
  user_noktp: 'number',
  user_nosip: 'filled',
  keterangan: 'filled',
  user_ktp: 'filled',
  user_str: 'filled',
  user_sip: 'filled',
  alamat2: 'filled',
  klprovinsi: 'filled',
  klkota: 'filled',
  klkecamatan: 'filled',
  user_wa: 'number',
} as const;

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
      return { status: 1, data: found.districts.map((kecamatan, at) => ({ idkecamatan: `${body.id}0${at + 1}`, kecamatan })) };
    },
    'POST doctor/backend-data-registrasi/check-username': ({ body, world }) => {
      need(body, { username: 'filled' });
      const taken = [...users(world).filter(({ tenant }) => tenant.domain === 'dokter'), ...applications(world)];
      return { status: taken.some(({ username }) => username?.toLowerCase() === body.username.toLowerCase()) ? 1 : 0 };
    },
    'POST doctor/backend-data-registrasi/check-email': ({ body, world }) => {
      need(body, { email: 'filled' });
      return { status: [...users(world), ...applications(world)].some(({ email }) => email === body.email.toLowerCase()) ? 1 : 0 };
    },
    'POST doctor/backend-data-registrasi/registrasi': ({ body, world }) => {
      need(body, { model: 'record', email2: 'record' });
      need(body.model, modelFields);
      need(body.email2, { setFrom: 'filled', setTo: 'list', setSubject: 'filled', setHtmlBody: 'filled' });
      applications(world).push(body.model);
      return { status: 1, message: 'Registrasi berhasil, silakan menunggu aktivasi' };
    },
  },
  door: {
    /** The back office accepts a doctor's application: from now on the doctor can sign in. */
    'activate-doctor': ({ username }, { world }) => {
      const found = applications(world).find((one) => one.username === username);
      if (!found) throw new BadRequest(`no application of "${username}"`);
      const {
        password_hash: password = '',
        nama_lengkap: name = '',
        email = '',
        keterangan: nostr = '',
        ket_suspend: specialty = '',
      } = found;
      const id = String(900 + applications(world).indexOf(found));
      const doctor = { dokid: 0, nostr, specialty };
      users(world).push({
        id,
        tenant: tenants(world).doctor,
        username: username.toLowerCase(),
        password,
        name,
        email,
        gr_id: '1',
        active: true,
        tanggal_reset: '',
        doctor,
      });
    },
  },
} satisfies Feature;
