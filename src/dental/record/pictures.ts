import { s3KORAConfig } from '#/core/stage/config';

/** Where drawings, photos and the templates of the print lie in the staff bucket. */
export const dentalPictures = { customPrefix: { public: 'foto_rekam_medis/public/' } };

/** What the record names, as `S3Image` takes it. */
export const pictureKey = (name: string) => `${s3KORAConfig().folder}/${name}`;
