import { routes as clinic } from '#/clinic/routes';
import type { ParamsOf } from '#/core/navigation/types';
import { routes as webPage } from '#/core/web-page/routes';
import { routes as dashboards } from '#/dashboards/routes';
import { routes as dental } from '#/dental/routes';
import { routes as engagement } from '#/engagement/routes';
import { routes as inventory } from '#/inventory/routes';
import { routes as mixtures } from '#/mixtures/routes';
import { routes as onlineStore } from '#/online-store/routes';
import { routes as payment } from '#/payment/routes';
import { routes as practice } from '#/practice/routes';
import { routes as purchasing } from '#/purchasing/routes';
import { routes as reports } from '#/reports/routes';
import { routes as sale } from '#/sale/routes';
import { routes as scanner } from '#/scanner/routes';
import { routes as signIn, type signInRoutes } from '#/sign-in/routes';
import { routes as trainer } from '#/trainer/routes';
import { routes as wallet } from '#/wallet/routes';
import { routes as wholesaler } from '#/wholesaler/routes';

/** The home of an outlet's staff: nearly every screen of the app. It starts at the first. */
export const outletRoutes = {
  ...dashboards,
  ...signIn,
  ...sale,
  ...payment,
  ...mixtures,
  ...scanner,
  ...reports,
  ...purchasing,
  ...inventory,
  ...onlineStore,
  ...engagement,
  ...wholesaler,
  ...clinic,
  ...dental,
  ...wallet,
  ...trainer,
  ...webPage,
};

export const doctorRoutes = practice;

type Everything = typeof signInRoutes & { Home: typeof outletRoutes; HomeDokter: typeof doctorRoutes };

declare module '#/core/navigation/types' {
  interface RouteParams extends ParamsOf<Everything> {}
}
