import type { Screen } from '#/core/navigation/types';
import type { FullImageParams } from '#/core/ui/picture/FullImageScreen';
import { scanner } from '#/scanner/routes';

import type { OwnItem } from './matching/documents';
import type { IndexParams } from './matching/IndexScreen';
import type { LinkParams } from './matching/LinkScreen';
import type { PictureParams } from './pictures/PictureScreen';

const picture = (): Screen<FullImageParams> => require('#/core/ui/picture/FullImageScreen').FullImageScreen;

export const routes = {
  menuStokopnamebatch: { stokOpnamebatchScreen: () => require('./count/CountScreen').StockCountScreen, cameraScan: scanner },
  menuStokOpnamekonsinyasibatch: {
    stokOpnamekonsinyasibatchScreen: () => require('./count/CountScreen').ConsignedCountScreen,
    cameraScan: scanner,
  },
  menuDataMatchingObat: (): Screen<IndexParams> => require('./matching/IndexScreen').MatchingObatIndex,
  menuMatchingPilihItem: (): Screen<OwnItem> => require('./matching/PickScreen').MatchingPilihItem,
  menuMatchingAjukanItem: (): Screen<OwnItem> => require('./matching/ProposalScreen').MatchingAjukanItem,
  menuMatchingPilihItemConnected: (): Screen<LinkParams> => require('./matching/LinkScreen').MatchingPilihItemConnected,
  menuMatchingHubungkanItem: () => require('./matching/LinkScreen').MatchingHubungkanItem,
  menuMatchingPutusItem: (): Screen<OwnItem> => require('./matching/LinkScreen').MatchingPutusItem,
  menuDataGambarObat: () => require('./pictures/PicturesScreen').PicturesScreen,
  menuDetailGambarObat: (): Screen<PictureParams> => require('./pictures/PictureScreen').PictureScreen,
  menuFullImageUbahGambar: picture,
  menuFullImage: picture,
};
