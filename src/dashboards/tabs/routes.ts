import { PlaceholderScreen } from '#/core/navigation/PlaceholderScreen';
import type { Routes } from '#/core/navigation/types';

/** The tabs of the home from left to right. A page is loaded when it is first shown. */
export const tabs: { route: string; label: string; icon: string; page: Routes[string] }[] = [
  { route: 'dashboardScreen', label: 'Home', icon: 'home', page: () => PlaceholderScreen },
  { route: 'obatsScreen', label: 'Obat', icon: 'briefcase-medical', page: () => PlaceholderScreen },
  { route: 'keuangansScreen', label: 'Keuangan', icon: 'file-invoice-dollar', page: () => PlaceholderScreen },
  { route: 'smartsScreen', label: 'Forecast', icon: 'binoculars', page: () => PlaceholderScreen },
  { route: 'loyalsScreen', label: 'Customer', icon: 'medal', page: () => PlaceholderScreen },
  { route: 'akunsScreen', label: 'Akun', icon: 'user-md', page: () => require('../account/AccountTab').AccountTab },
];
