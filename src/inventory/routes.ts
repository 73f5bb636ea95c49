import { notBuilt } from '#/core/navigation/routes';
import type { Screen } from '#/core/navigation/types';
import { scanner } from '#/scanner/routes';

const picture = (): Screen<{ uri?: string; title?: string }> => require('#/core/ui/picture/FullImageScreen').FullImageScreen;

export const routes = {
  menuStokopnamebatch: { stokOpnamebatchScreen: () => require('./count/CountScreen').StockCountScreen, cameraScan: scanner },
  menuStokOpnamekonsinyasibatch: {
    stokOpnamekonsinyasibatchScreen: () => require('./count/CountScreen').ConsignedCountScreen,
    cameraScan: scanner,
  },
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
