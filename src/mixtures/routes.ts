import type { Screen } from '#/core/navigation/types';

import type { MixtureParams } from './MixtureCartScreen';

export const routes = {
  menuSearchRacikan: () => require('./TemplateSearch').TemplateSearchScreen,
  menuDetailRacikan: (): Screen<MixtureParams> => require('./MixtureCartScreen').MixtureCartScreen,
  menuDetailResep: () => require('./PrescriptionCartScreen').PrescriptionCartScreen,
};
