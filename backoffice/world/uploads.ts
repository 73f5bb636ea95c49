import { BadRequest, type Handler } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';

/** JSON files that a following request names. */
const uploads = part<Map<string, string>>(() => new Map());

export const uploadJson: Handler = ({ files, world }) => {
  if (!files.length) throw new BadRequest('no file in the upload');
  for (const { name, type, data } of files) {
    if (!name.endsWith('.json') || type !== 'application/json') throw new BadRequest(`"${name}" (${type}) is no JSON file`);
    uploads(world).set(name, data.toString('utf8'));
  }
  return { status: 1 };
};

/** The content of an uploaded file; nothing when it never arrived. */
export function uploaded<T>(world: World, name: string): T | undefined {
  const text = uploads(world).get(name);
  return text === undefined ? undefined : (JSON.parse(text) as T);
}
