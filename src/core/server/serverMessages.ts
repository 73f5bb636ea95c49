/** The back office's database is starting again: the same request will do in a moment. */
export const isRebootDbMsg = (message = ''): boolean => String(message).includes('SQLSTATE[HY000] [2002]');

/** The server couldn't read the uploaded cart file: it has to be sent again. */
export const isFailUploadFileMsg = (message = ''): boolean => String(message).includes('(kode:01) Gagal membaca data');
