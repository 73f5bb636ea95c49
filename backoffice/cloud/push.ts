import { BadRequest, type Handler, need } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';

import { RAVIKA_GO_ONESIGNAL_API_KEY as key, RAVIKA_GO_ONESIGNAL_APP_ID as app } from '../../stages/local.json';

/** The notices that the app sent to users of the patient app. */
const pushed = part<Record<string, unknown>[]>(() => []);

export const pushNotice: Handler = ({ headers, body, world }) => {
  if (headers.authorization !== `Basic ${key}`) throw new BadRequest('push: wrong key');
  need(body, {
    app_id: 'filled',
    include_player_ids: 'list',
    headings: 'record',
    contents: 'record',
    'data?': 'record',
    'small_icon?': 'text',
    'large_icon?': 'text',
    'android_group?': 'text',
    'android_group_message?': 'list',
  });
  if (body.app_id !== app) throw new BadRequest(`push: no app "${body.app_id}"`);
  if (!body.include_player_ids.every((id: unknown) => id && typeof id === 'string'))
    throw new BadRequest('push: a receiver has no push id');
  pushed(world).push(body);
  return { id: `notice-${pushed(world).length}`, recipients: body.include_player_ids.length };
};
