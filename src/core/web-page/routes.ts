import type { Routes } from '#/core/navigation/types';

const WebPage = () => require('./WebPageHost').WebPageHost;

export const routes: Routes = {
  screenWebView: WebPage,
  menuLacakPengirimanWebView: WebPage,
  screenLaporanKunjungan: WebPage,
  screenLaporanRekammedis: WebPage,
  screenLaporanPembayaran: WebPage,
  screenSaveFileBase64: () => require('./SaveFileScreen').SaveFileScreen,
};
