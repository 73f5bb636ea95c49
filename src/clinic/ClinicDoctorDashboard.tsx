import { useEffect } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { tglKonversiID } from '#/core/format/dates';
import { useComeback } from '#/core/hooks/useComeback';
import { useToday } from '#/core/hooks/useToday';
import { useWatched } from '#/core/hooks/useWatched';
import { useAnswer } from '#/core/lists/useAnswer';
import type { ScreenProps } from '#/core/navigation/types';
import { graphql } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { themeobject } from '#/core/stage/theme';
import { setAppdate } from '#/core/store/appDate';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Columns } from '#/core/ui/columns';
import { DashboardFigures, DashboardPage } from '#/core/ui/dashboard/DashboardPage';
import { Empty } from '#/core/ui/Empty';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon, type IconFamily } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

const qDashboard = graphql(`
  query ($a: String, $tgl: String, $dokid: Int, $reg: String) {
    dashboardDokter(a: $a, tgl: $tgl, dokid: $dokid, reg: $reg) {
      status
      message
      data {
        dataJan {
          jumjanji
        }
        dataKun {
          jumantrian
          antrianskrg
          polnama
          polid
        }
      }
    }
  }
`);

/** The queues of today and the doctor's appointments. */
export const ClinicDoctorDashboard = ({ navigation }: ScreenProps) => {
  const session = useSession('appid', 'reg', 'dokid');
  const today = useToday();
  const date = useAppSelector((store) => store.appidReducer.datethick);
  const dispatch = useAppDispatch();
  const { state, refreshing, answer, refresh, renew } = useAnswer(
    qDashboard,
    session && { a: session.appid, reg: session.reg, dokid: Number(session.dokid), tgl: today },
  );
  useComeback(renew);
  useWatched(renew);
  // the app may have been open since yesterday
  useEffect(() => {
    dispatch(setAppdate(new Date()));
  }, [dispatch, today]);
  const onRefresh = () => {
    dispatch(setAppdate(new Date()));
    refresh();
  };
  const found = answer?.dashboardDokter;
  const record = found?.status === 0 ? undefined : found?.data?.[0];
  return (
    <DashboardPage>
      <HeaderCustom navigation={navigation} title="Dashboard Dokter" menuButton light />
      <Text style={styles.date}>{tglKonversiID(date)}</Text>
      <DashboardFigures {...{ state, refreshing, onRefresh }} failure={['Telah Terjadi kesalahan. Silakan coba kembali']}>
        {record ? (
          <>
            {record.dataKun?.map((queue) => (
              <View key={queue?.polid} style={styles.section}>
                <Text role="heading" style={font.strong}>
                  {queue?.polnama}
                </Text>
                <View style={styles.pair}>
                  <Tile
                    figure={String(queue?.jumantrian || 0)}
                    caption="Jum. Antrian"
                    icon="group"
                    colour={themeobject.dashboardpasienbarucolor}
                    ink={look.ink}
                  />
                  <Tile
                    figure={queue?.antrianskrg || '000'}
                    caption="Ant. Skrg"
                    icon="queue"
                    iconType="MaterialIcons"
                    colour={themeobject.dashboardkunjungancolor}
                  />
                </View>
              </View>
            ))}
            <Columns>
              <Pressable role="button" onPress={() => navigation.navigate('ListJanji')}>
                <Tile
                  figure={String(record.dataJan?.[0]?.jumjanji ?? 0)}
                  caption="Jumlah Janji dengan Pasien"
                  icon="calendar"
                  colour={themeobject.dashboardprofitcolor}
                />
              </Pressable>
            </Columns>
          </>
        ) : (
          <Empty title="Tidak ada Data" />
        )}
      </DashboardFigures>
    </DashboardPage>
  );
};

type TileProps = { figure: string; caption: string; icon: string; iconType?: IconFamily; colour: string; ink?: string };

const Tile = ({ figure, caption, icon, iconType = 'FontAwesome', colour, ink = look.white }: TileProps) => (
  <View style={[styles.tile, { backgroundColor: colour }]}>
    <View style={styles.texts}>
      <Text style={[font.title, { color: ink }]}>{figure}</Text>
      <Text style={[font.small, { color: ink }]}>{caption}</Text>
    </View>
    <Icon type={iconType} name={icon} size={themeobject.iconsizedashboard} color={ink} />
  </View>
);

const styles = StyleSheet.create({
  date: { ...font.body, paddingVertical: 12, textAlign: 'center', backgroundColor: look.white },
  section: { gap: 8, marginBottom: 16 },
  pair: { flexDirection: 'row', gap: 12 },
  tile: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, padding: 12, borderRadius: look.cardRadius },
  texts: { flex: 1 },
});
