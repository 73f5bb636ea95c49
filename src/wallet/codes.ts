import type { Answer } from '#/core/server/answer';

/** The server says in words only that the code was the wrong one. */
export const isWrongCode = (answer: Answer<unknown>): boolean =>
  answer.kind === 'refused' && /(otp|verifikasi|^kode)\s+(yang [\w\s]+ )?(salah|tidak (valid|sesuai|cocok))/i.test(answer.message);
