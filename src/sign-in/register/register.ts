import dayjs from 'dayjs';

import { UploadGambarS3 } from '#/core/cloud/pictures';
import { tellOfEarlier } from '#/core/hooks/useCreate';
import { joinUrl, postForm } from '#/core/server/post';
import { BASE_API_DOKTER, s3KORAConfig } from '#/core/stage/config';
import { snackSuccess, snackWarning } from '#/core/ui/toast';

import { applicationOf, type Form } from './application';

const url = (path: string) => joinUrl(BASE_API_DOKTER(), `backend-data-registrasi/${path}`);

async function isTaken(field: 'username' | 'email', value: string): Promise<boolean> {
  const answer = await postForm(url(`check-${field}`), { [field]: value });
  if (answer.kind === 'failed') throw answer.error;
  // status 1 means that somebody has it
  return answer.kind === 'done';
}

/** Stores the scans one after the other and gives their names; nothing when one of them fails. */
async function uploadScans({ username, fileKtp, fileStr, fileSip }: Form): Promise<{ ktp: string; str: string; sip: string } | undefined> {
  const { config: bucket, folder } = s3KORAConfig();
  const stamp = dayjs().format('YYYYMMDDHHmmss');
  const names = { ktp: `${username}_ktp_${stamp}`, str: `${username}_str_${stamp}`, sip: `${username}_sip_${stamp}` };
  const files = { ktp: fileKtp, str: fileStr, sip: fileSip };
  for (const kind of ['ktp', 'str', 'sip'] as const) {
    const options = { bucket, customPrefix: { public: 'gambar_web/public/' }, keepName: true };
    const { status } = await UploadGambarS3(files[kind].uri, names[kind], `${folder}/registrasi_dokter`, options);
    if (!status) return undefined;
  }
  return names;
}

const failed = 'Terjadi kesalahan saat melakukan registrasi Dokter.';

/** An application that may have arrived: no answer came. */
let unheard: Form | undefined;

/** `next`: what the server says comes next. Until the account is activated, the login calls its password wrong. */
function registered(next = 'Silakan menunggu aktivasi.'): 'registered' {
  unheard = undefined;
  snackSuccess(`Berhasil Registrasi Dokter\n${next}`, { lasting: true });
  return 'registered';
}

/** Sends a complete form. Gives 'registered', or what has to be changed; nothing when it failed and a toast has told so. */
export async function register(form: Form): Promise<'registered' | { change: string } | undefined> {
  try {
    const sent = unheard;
    const isHis = sent && (['username', 'email', 'noktp'] as const).some((name) => form[name] === sent[name]);
    if (isHis && (await isTaken('username', sent.username))) {
      // he signs in with what was sent first
      if (JSON.stringify(form) !== JSON.stringify(sent)) void tellOfEarlier(sent.username);
      return registered();
    }
    if (await isTaken('username', form.username)) return { change: 'Username telah digunakan, harap gunakan username yang lain' };
    if (await isTaken('email', form.email)) return { change: 'Email telah digunakan, harap gunakan email yang lain' };
    const scans = await uploadScans(form);
    if (!scans) {
      snackWarning('Terjadi kesalahan saat upload gambar S3.\n[EURD] Terjadi kesalahan saat upload gambar!');
      return undefined;
    }
    const answer = await postForm(url('registrasi'), applicationOf(form, scans));
    if (answer.kind === 'failed') {
      unheard = form;
      if (!(await isTaken('username', form.username))) throw answer.error;
    }
    if (answer.kind === 'refused') {
      snackWarning(answer.message || failed);
      return undefined;
    }
    return registered((answer.kind === 'done' && answer.data.message) || undefined);
  } catch (error) {
    console.log('sign-up:', (error as Error).message);
    snackWarning(failed);
    return undefined;
  }
}
