import { useCallback, useEffect } from 'react';

import { useReturn } from '#/core/hooks/useReturn';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch } from '#/core/store/hooks';
import { sistemCheckNotifDokter } from '#/core/store/systemChecks';

import { DoctorDashboard } from './DoctorDashboard';
import { mDashboardHome, mDashboardPendapatan } from './documents';
import { SatuSehatLinkCard } from './SatuSehatLinkCard';

/** Patients, visits and diagnoses. */
export const DashboardAkunHomeScreen = ({ navigation }: ScreenProps) => {
  const dispatch = useAppDispatch();
  const checkLink = useCallback(() => dispatch(sistemCheckNotifDokter()), [dispatch]);
  useEffect(() => void checkLink(), [checkLink]);
  // the card leads to the page that links the practice
  useReturn(navigation, checkLink);
  return (
    <DoctorDashboard mutation={mDashboardHome} unit="Pasien" onRefresh={checkLink}>
      <SatuSehatLinkCard navigation={navigation} />
    </DoctorDashboard>
  );
};

export const DashboardPendapatanScreen = () => <DoctorDashboard mutation={mDashboardPendapatan} />;
