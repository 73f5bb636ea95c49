import { notBuilt } from '#/core/navigation/routes';
import type { Load } from '#/core/navigation/types';

/** The tabs of the home from left to right. A page is loaded when it is first shown. */
export const tabs: { route: string; label: string; icon: string; page: Load }[] = [
  { route: 'dashboardScreen', label: 'Home', icon: 'home', page: () => require('../home/HomeTabSwitch').HomeTabSwitch },
  { route: 'obatsScreen', label: 'Obat', icon: 'briefcase-medical', page: notBuilt },
  { route: 'keuangansScreen', label: 'Keuangan', icon: 'file-invoice-dollar', page: notBuilt },
  { route: 'smartsScreen', label: 'Forecast', icon: 'binoculars', page: notBuilt },
  { route: 'loyalsScreen', label: 'Customer', icon: 'medal', page: notBuilt },
  { route: 'akunsScreen', label: 'Akun', icon: 'user-md', page: () => require('../account/AccountTab').AccountTab },
];
