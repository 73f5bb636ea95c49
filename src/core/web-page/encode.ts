const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

export const randomId = (length: number): string =>
  Array.from({ length }, () => letters[Math.floor(Math.random() * letters.length)]).join('');

/**
 * The text encoding that the back office's pages read: random letters, then Base64, then one more "=". The Base64 holds
 * the text as UTF-16, low byte first, each byte written as a UTF-8 character.
 */
export function encode(text = '', prefixLength = 3): string {
  let bytes = '';
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at);
    for (const byte of [code & 0xff, code >> 8]) {
      bytes += byte < 0x80 ? String.fromCharCode(byte) : String.fromCharCode(0xc0 | (byte >> 6), 0x80 | (byte & 0x3f));
    }
  }
  return `${randomId(prefixLength)}${btoa(bytes)}=`;
}
