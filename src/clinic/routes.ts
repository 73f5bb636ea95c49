import { notBuilt } from '#/core/navigation/routes';

export const routes = {
  screenDashboardDokter: notBuilt,
  ListJanji: notBuilt,
};
