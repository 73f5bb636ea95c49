import type { ApolloClient } from '@apollo/client';

import { get } from '#/core/cloud/storage';
import { rowsThere } from '#/core/lists/rowsThere';
import { s3KORAConfig } from '#/core/stage/config';
import type { DentalRecord } from '#/dental/record/fields';
import { dentalPictures, pictureKey } from '#/dental/record/pictures';
import type { DentalSession, Finding } from '#/dental/record/useDentalRecord';

import { chartedOn } from './charted';
import { namesConditions } from './conditionText';
import { qKlTraRekMedGigiPopulateDetailRekMed } from './documents';
import { type Drawing, untouched } from './drawing';
import type { Tooth } from './teeth';

/** What is stored for a tooth of this record; rejects when nobody can tell. */
export async function storedFor(client: ApolloClient, session: DentalSession, record: DentalRecord, tooth: Tooth) {
  const [findings, drawing] = await Promise.all([loadFindings(client, session, record, tooth), loadDrawing(record[tooth.drawing], tooth)]);
  return { findings, drawing };
}

async function loadFindings(client: ApolloClient, { appid, reg }: DentalSession, record: DentalRecord, tooth: Tooth): Promise<Finding[]> {
  if (!record.rmid) return [];
  const variables = { affid: appid, reg, rmid: record.rmid, rmdnogigi: tooth.number };
  const rows = await rowsThere(client, { query: qKlTraRekMedGigiPopulateDetailRekMed, variables }, (answer) => {
    const field = answer.qKlTraRekMedGigiPopulateDetailRekMed;
    if (field?.status !== 0) return field?.data && field;
    // there are none, and the record says so too
    return namesConditions(record[tooth.condition]) ? field : { data: [] };
  });
  return rows.flatMap((row) => (row ? [{ id: String(row.modtid), code: row.modtsingkatan ?? '', meaning: row.modtarti ?? '' }] : []));
}

async function loadDrawing(file: string | null | undefined, { kind }: Tooth): Promise<Drawing> {
  if (!file) return untouched;
  const reply = await get(s3KORAConfig().config, dentalPictures.customPrefix.public + pictureKey(file)).catch((error: Error) => {
    if (!/status 40[34]/.test(error.message)) throw error;
  });
  const picture = await reply?.arrayBuffer();
  try {
    return picture ? chartedOn(picture, kind) : untouched;
  } catch {
    // where there is no such picture, nothing of it can be kept
    return untouched;
  }
}
