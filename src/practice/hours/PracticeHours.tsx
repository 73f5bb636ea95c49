import { View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';
import { HoursForm, type HoursFormParams } from '#/engagement/hours/HoursForm';
import { HoursList } from '#/engagement/hours/HoursList';

/** When the doctor sees patients. */
export const DoctorScheduleList = ({ navigation }: ScreenProps) => {
  const session = useSession('appid');
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Jadwal Praktek Dokter" backButton notifOrderChatVisible={false} />
      {session && <HoursList appid={session.appid} openForm={(params) => navigation.navigate('screenFormJadwalDokter', params)} />}
    </View>
  );
};

export const DoctorScheduleForm = (props: ScreenProps<HoursFormParams>) => (
  <HoursForm {...props} title="Tambah Jadwal Praktek" chooseDay="Silahkan memilih hari terlebih dahulu!" />
);
