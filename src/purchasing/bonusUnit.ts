import { useApolloClient } from '@apollo/client/react';

import { GetFile, SaveFile } from '#/core/cloud/jsonCache';
import { useLoaded } from '#/core/hooks/useLoaded';
import type { Id } from '#/core/server/answer';
import { graphql } from '#/core/server/graphql';
import { onSessionChanged, readSession } from '#/core/session/session';

type Unit = { soid?: Id | null; sonama?: string | null };

const satuanobat = graphql(`
  mutation satuanobat($input: TransSatuan!) {
    TransSatuanObatV2(inputTransaksi: $input) {
      status
      satuan {
        obatid
        sonama
        sodid
        soid
      }
    }
  }
`);

type Place = { affid: string; obatid: Id };
const fileOf = ({ affid, obatid }: Place) => ({ path: `${affid}/TransSatuanObatV2`, filename: `${obatid}.json` });

/** The tenant's stored list of an item's units, or false. */
const cekSatuanV2DataS3 = (place: Place) => GetFile<{ satuan?: Unit[] }>(fileOf(place));
const writeSatuanV2JSON = ({ data, ...place }: Place & { data: Unit[] }) =>
  void SaveFile({ ...fileOf(place), object: JSON.stringify({ satuan: data }), quiet: true });

/** Asked once for each item; what failed is asked for again. */
const known = new Map<string, Promise<Unit[]>>();
onSessionChanged(() => known.clear());

async function unitsOf(client: ReturnType<typeof useApolloClient>, obatid: Id): Promise<Unit[]> {
  const { appid: affid, reg } = await readSession('appid', 'reg');
  const file = await cekSatuanV2DataS3({ affid, obatid });
  if (file && Array.isArray(file.satuan)) return file.satuan;
  const { data } = await client.mutate({ mutation: satuanobat, variables: { input: { affid, obatid, reg } } });
  const units = data?.TransSatuanObatV2?.satuan?.filter((unit) => unit !== null);
  if (!units) throw new Error('no units');
  writeSatuanV2JSON({ affid, obatid, data: units });
  return units;
}

/** The name of the unit that a bonus came in: nothing while it is asked for, false when that failed. */
export function useBonusUnit(obatid: Id, soid: Id): string | false | undefined {
  const client = useApolloClient();
  const units = useLoaded(String(obatid), async (key) => {
    const asked = known.get(key) ?? unitsOf(client, obatid);
    known.set(key, asked);
    return asked.catch(() => {
      known.delete(key);
      return false as const;
    });
  });
  return units && (units.find((unit) => String(unit.soid) === String(soid))?.sonama || '-');
}
