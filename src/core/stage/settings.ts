import Constants from 'expo-constants';

import { backOfficeOrigin } from '#/core/device/origin';

import type form from '../../../stages/local.json';
import type { unused } from '../../../stages/read-stage';

export type StorageConfig = { config: Partial<(typeof form)['s3KORAConfig']['config']>; folder: string };
type Storages = 's3KORAConfig' | 's3PELAConfig' | 's3MartConfig' | 's3GambarObat';

/** The settings of the build stage, in the form of stages/local.json. */
type StageSettings = Omit<typeof form, Storages | (typeof unused)[number]> & Record<Storages, StorageConfig>;

/** The development back office's address is known only while the app runs: its settings hold a place for it. */
function withOrigin(settings: StageSettings): StageSettings {
  const origin = backOfficeOrigin();
  const text = JSON.stringify(settings).replaceAll('{origin}', origin).replaceAll('{socket}', origin.replace(/^http/, 'ws'));
  return JSON.parse(text) as StageSettings;
}

const built = Constants.expoConfig?.extra?.settings as StageSettings;

export const settings: StageSettings = built.stage === 'local' ? withOrigin(built) : built;
