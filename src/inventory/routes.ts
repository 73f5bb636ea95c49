import { notBuilt } from '#/core/navigation/routes';
import type { Screen } from '#/core/navigation/types';

const picture = (): Screen<{ uri?: string; title?: string }> => require('#/core/ui/picture/FullImageScreen').FullImageScreen;

export const routes = {
  menuStokopnamebatch: { stokOpnamebatchScreen: notBuilt, cameraScan: notBuilt },
  menuStokOpnamekonsinyasibatch: { stokOpnamekonsinyasibatchScreen: notBuilt, cameraScan: notBuilt },
  menuDataMatchingObat: notBuilt,
  menuMatchingPilihItem: notBuilt,
  menuMatchingAjukanItem: notBuilt,
  menuMatchingPilihItemConnected: notBuilt,
  menuMatchingHubungkanItem: notBuilt,
  menuMatchingPutusItem: notBuilt,
  menuDataGambarObat: notBuilt,
  menuDetailGambarObat: notBuilt,
  menuFullImageUbahGambar: picture,
  menuFullImage: picture,
};
