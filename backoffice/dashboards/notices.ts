import { part } from '@backoffice/server/world';

/** What the back office tells whoever opens the home. */
export type InfoPopUp = {
  imid: number;
  imjudul: string;
  imgambar: string;
  imkategori: string;
  imurl: string;
  imurutan: number;
  imstatus: number;
  imcreated: string;
  imketerangan: string;
  imtombol: string;
};

export const notices = part<{ data: InfoPopUp[]; dataBanner: InfoPopUp[] }>(() => ({ data: [], dataBanner: [] }));

/** The oldest build that may be used, and what others are told. */
export const versions = part(() => ({ least: 0, level: '', message: '', type: '' }));

export const pop = (imid: number, text: Partial<InfoPopUp>, imcreated: string): InfoPopUp => ({
  imid,
  imjudul: 'Info',
  imgambar: `info-${imid}.png`,
  imkategori: 'umum',
  imurl: '',
  imurutan: imid,
  imstatus: 1,
  imcreated,
  imketerangan: '',
  imtombol: '',
  ...text,
});
