import { TabHome } from '#/core/navigation/TabHome';

import { doctorTabs } from './tabs/routes';

/** The home of a doctor with a practice of his own. */
export const DoctorHomeTabs = () => <TabHome tabs={doctorTabs} />;
