import type { HomeTab } from '#/core/navigation/TabHome';

/** The tabs of the home from left to right. */
export const tabs: HomeTab[] = [
  { route: 'dashboardScreen', label: 'Home', icon: 'home', page: () => require('../home/HomeTabSwitch').HomeTabSwitch },
  { route: 'obatsScreen', label: 'Obat', icon: 'briefcase-medical', page: () => require('../medicine/MedicineTab').MedicineTab },
  { route: 'keuangansScreen', label: 'Keuangan', icon: 'file-invoice-dollar', page: () => require('../finance/FinanceTab').FinanceTab },
  { route: 'smartsScreen', label: 'Forecast', icon: 'binoculars', page: () => require('../forecast/ForecastTab').ForecastTab },
  { route: 'loyalsScreen', label: 'Customer', icon: 'medal', page: () => require('../customers/CustomerTab').CustomerTab },
  { route: 'akunsScreen', label: 'Akun', icon: 'user-md', page: () => require('../account/AccountTab').AccountTab },
];
