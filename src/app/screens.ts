import type { Routes } from '#/core/navigation/types';
import { routes as webPage } from '#/core/web-page/routes';
import { routes as dashboards } from '#/dashboards/routes';
import { routes as engagement } from '#/engagement/routes';
import { routes as payment } from '#/payment/routes';
import { routes as reports } from '#/reports/routes';
import { routes as sale } from '#/sale/routes';
import { routes as signIn } from '#/sign-in/routes';

/** Every screen that is built, by its route. A new feature adds its routes.ts here. */
export const screens: Routes = { ...webPage, ...signIn, ...dashboards, ...sale, ...payment, ...reports, ...engagement };
