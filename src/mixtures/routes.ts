import { notBuilt } from '#/core/navigation/routes';

export const routes = {
  menuSearchRacikan: notBuilt,
  menuDetailRacikan: notBuilt,
  menuDetailResep: notBuilt,
};
