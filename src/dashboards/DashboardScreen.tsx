import { useEffect } from 'react';

import { TabHome } from '#/core/navigation/TabHome';
import { useAppDispatch } from '#/core/store/hooks';
import { sistemCheckNotif } from '#/core/store/systemChecks';
import { IncomingOrders } from '#/online-store/IncomingOrders';

import { tabs } from './tabs/routes';

/** The home of an outlet's staff. */
export const DashboardScreen = () => {
  const dispatch = useAppDispatch();
  useEffect(() => {
    dispatch(sistemCheckNotif());
  }, [dispatch]);
  return (
    <TabHome tabs={tabs}>
      <IncomingOrders />
    </TabHome>
  );
};
