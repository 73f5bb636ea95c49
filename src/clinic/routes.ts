export const routes = {
  screenDashboardDokter: () => require('./ClinicDoctorDashboard').ClinicDoctorDashboard,
  ListJanji: () => require('./JanjiScreen').JanjiScreen,
};
