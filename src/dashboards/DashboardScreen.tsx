import { useCallback, useEffect } from 'react';

import { useComeback } from '#/core/hooks/useComeback';
import { TabHome } from '#/core/navigation/TabHome';
import { useAppDispatch } from '#/core/store/hooks';
import { sistemCheckNotif } from '#/core/store/systemChecks';
import { IncomingOrders } from '#/online-store/IncomingOrders';

import { tabs } from './tabs/routes';

/** The home of an outlet's staff. */
export const DashboardScreen = () => {
  const dispatch = useAppDispatch();
  const check = useCallback(() => dispatch(sistemCheckNotif()), [dispatch]);
  useEffect(() => void check(), [check]);
  useComeback(check, 60_000);
  return (
    <TabHome tabs={tabs}>
      <IncomingOrders />
    </TabHome>
  );
};
