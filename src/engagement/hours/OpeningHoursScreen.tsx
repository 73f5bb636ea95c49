import { View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';

import { HoursForm, type HoursFormParams } from './HoursForm';
import { HoursList } from './HoursList';
import { ShopSwitch } from './ShopSwitch';

/** When the shop on the marketplace is open. */
export const OpeningHoursScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid', 'reg', 'uid');
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Jadwal Operasional" backButtonSpecial />
      {session && (
        <HoursList appid={session.appid} openForm={(params) => navigation.navigate('menuJadwalOperasionalForm', params)}>
          <ShopSwitch {...session} />
        </HoursList>
      )}
    </View>
  );
};

export const OpeningHoursForm = (props: ScreenProps<HoursFormParams>) => (
  <HoursForm {...props} title="Tambah Jadwal Operasional" chooseDay="Silakan memilih hari terlebih dahulu!" />
);
