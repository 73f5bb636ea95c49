import type { Screen } from '#/core/navigation/types';

import type { DentalVisit } from './record/DentalHistoryScreen';

export const routes = {
  menuRekamMedisGigiIndex: () => require('./visits/DentalVisitIndexScreen').DentalVisitIndexScreen,
  menuRekamMedisGigiPasien: (): Screen<{ data?: DentalVisit }> => require('./record/DentalHistoryScreen').DentalHistoryScreen,
};
