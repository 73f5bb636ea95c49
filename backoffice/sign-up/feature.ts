import { BadRequest, type Feature, need } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import { tenants, users } from '@backoffice/world/people';

/** Applications of doctors who want an account for their own practice. */
export const applications = part<Record<string, string>[]>(() => []);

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
