import { notBuilt } from '#/core/navigation/routes';

export const routes = {
  menuRekamMedisGigiIndex: notBuilt,
  menuRekamMedisGigiPasien: notBuilt,
};
