import { notBuilt } from '#/core/navigation/routes';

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
  menuFullImageUbahGambar: notBuilt,
  menuFullImage: notBuilt,
};
