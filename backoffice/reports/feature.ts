import type { Feature } from '@backoffice/server/contract';

import { clinic } from './clinic';
import { finance } from './finance';
import { graphs } from './graphs';
import { stock, storedRanking } from './stock';
import { trade } from './trade';

export default {
  routes: { 'POST main/ap-lapobatlaris/get-tmp': storedRanking },
  Query: { ...trade, ...stock, ...finance, ...graphs, ...clinic },
} satisfies Feature;
