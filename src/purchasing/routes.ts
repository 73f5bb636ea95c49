import { notBuilt } from '#/core/navigation/routes';
import { scanner } from '#/scanner/routes';

export const routes = {
  menuPembelianObat: {
    menuPembelianIndex: notBuilt,
    menuPembelianCari: notBuilt,
    menuPembelianKamera: scanner,
    menuPembelianUbah: notBuilt,
    menuPembelianDetail: notBuilt,
    menuPembelianCariPo: notBuilt,
    menuPembelianCariSupplier: notBuilt,
    menuPembelianCariGudang: notBuilt,
    menuPembelianTambahSupplier: notBuilt,
    menuPembelianTambahGudang: notBuilt,
    menuPembelianCariPending: notBuilt,
  },
  menuVerifikasiPembelian: {
    menuVerifikasiPembelianIndex: notBuilt,
    menuVerifikasiPembelianCari: notBuilt,
    menuVerifikasiPembelianDetail: notBuilt,
  },
};
