import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { Image, RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { useMinute } from '#/core/hooks/useToday';
import { useListChange } from '#/core/lists/useListChange';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { OrderFact, OrderSection } from '#/core/orders/OrderParts';
import { DayGroup } from '#/core/schedule/DayGroup';
import { byDay, isNow, weekdays } from '#/core/schedule/slots';
import { answerOf } from '#/core/server/graphAnswer';
import { useSession } from '#/core/session/useSession';
import { AddButton, addButtonRoom } from '#/core/ui/AddButton';
import { Button } from '#/core/ui/Button';
import { BottomSheet, sheetTime } from '#/core/ui/dialog/BottomSheet';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { Failed } from '#/core/ui/Empty';
import { SeveralChips } from '#/core/ui/form/Chip';
import { FilterForm } from '#/core/ui/form/FilterForm';
import { SearchField } from '#/core/ui/form/SearchField';
import { Toggle } from '#/core/ui/form/Toggle';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, look } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';

import { isOutletItself, nameOf, photoOf, useOutlet } from './DoctorsScreen';
import {
  type Doctor,
  mHapusJadwal,
  mHapusLayanan,
  mToggleJadwal,
  mToggleLayanan,
  qLoadJadwal,
  rowsOrFail,
  type Service,
} from './documents';
import { type CareSlot, toCareSlot } from './schedule';

export type DoctorParams = Omit<Doctor, 'jumlahJadwal'> & {
  /** The doctor has more or fewer times now. */
  changed?: () => void;
};

type Filter = { cari: string; hariAktif: number[] };
const all: Filter = { cari: '', hariAktif: [] };

const slotsOf = ({ jadwal }: Service): CareSlot[] => jadwal?.flatMap((row) => (row ? toCareSlot(row) : [])) ?? [];
const isOn = ({ jhstatus }: CareSlot) => jhstatus === 1;

/** When one doctor gives which service. */
export const DoctorScheduleScreen = ({ navigation, route: { params } }: ScreenProps<DoctorParams>) => {
  useMinute();
  const outlet = useOutlet();
  const group = useSession('gr_id')?.gr_id;
  const [doctor] = useState(params);
  const [filter, setFilter] = useState(all);
  /** What the sheet shows; it stays there when the sheet is closed. */
  const [draft, setDraft] = useState(all);
  const sheet = useDialog(sheetTime);
  const pgdokid = doctor?.pgdokid;
  const paged = usePagedQuery({
    query: qLoadJadwal,
    variables: { pgdokid, ...filter },
    rows: ({ loadJadwal }) => rowsOrFail(loadJadwal),
    next: () => null,
  });

  /** The cards show some days only: what concerns a whole service isn't done from them. */
  const narrowed = filter.hariAktif.length > 0;
  // who may do everything comes here from the home
  const toHome = group === '0';
  useBackHandler(() => {
    if (toHome) navigation.navigate('screenDashboard', undefined, { pop: true });
    return toHome;
  });
  const reload = () => {
    paged.refresh();
    doctor?.changed?.();
  };
  return (
    <View style={styles.page}>
      <HeaderCustom
        navigation={navigation}
        title="Detail Jadwal Home Care"
        backButton={!toHome}
        backButtonSpecial={toHome}
        customRightButton={() => <IconTouch label="Filter Jadwal" name="filter" color={look.white} onPress={() => sheet.show(undefined)} />}
      />
      <View style={styles.place}>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.content}
          refreshControl={<RefreshControl refreshing={paged.refreshing} onRefresh={paged.refresh} />}
        >
          {outlet && doctor && (
            <>
              <Image source={{ uri: photoOf(doctor, outlet) }} alt="" style={styles.photo} />
              <OrderSection title="Identitas">
                <OrderFact name="Nama" value={nameOf(doctor, outlet)} />
                {!isOutletItself(doctor) && (
                  <>
                    <OrderFact name="Spesialisasi" value={doctor.dokspesialis || '-'} />
                    <OrderFact name="No. STR" value={doctor.doknostr || '-'} />
                  </>
                )}
              </OrderSection>
            </>
          )}
          {paged.state === 'done' ? (
            <Services
              paged={paged}
              pgdokid={pgdokid ?? 0}
              whole={!narrowed}
              changed={doctor?.changed}
              edit={({ posgrobatid, obatnama, ...service }) =>
                navigation.navigate('tambahUbahJadwalHomeCare', {
                  pgdokid: pgdokid ?? 0,
                  service: { posgrobatid: posgrobatid ?? 0, obatnama: obatnama ?? '' },
                  slots: narrowed ? undefined : slotsOf({ posgrobatid, obatnama, ...service }),
                  reload,
                })
              }
            />
          ) : paged.state === 'loading' ? (
            <FullLoading />
          ) : (
            <Failed title="Terjadi kesalahan saat ambil data dokter." onAgain={paged.refresh} />
          )}
        </ScrollView>
        <AddButton
          label="Tambah Jadwal"
          onPress={() => navigation.navigate('tambahUbahJadwalHomeCare', { pgdokid: pgdokid ?? 0, reload })}
        />
      </View>
      <BottomSheet dialog={sheet} label="Filter Jadwal">
        <FilterForm
          title="Filter Jadwal"
          apply="Terapkan"
          onApply={() => sheet.close(() => setFilter(draft))}
          onReset={() => {
            setDraft(all);
            sheet.close(() => setFilter(all));
          }}
        >
          <SearchField placeholder="Cari Nama Layanan" value={draft.cari} onChangeText={(cari) => setDraft({ ...draft, cari })} />
          <SeveralChips
            label="Hari"
            options={weekdays}
            isChosen={(day) => draft.hariAktif.includes(day)}
            onToggle={(day) => {
              const others = draft.hariAktif.filter((one) => one !== day);
              setDraft({ ...draft, hariAktif: others.length < draft.hariAktif.length ? others : [...others, day] });
            }}
          />
        </FilterForm>
      </BottomSheet>
    </View>
  );
};

type ServicesProps = {
  paged: ReturnType<typeof usePagedQuery<unknown, object, Service>>;
  pgdokid: number;
  /** Every day is shown. */
  whole: boolean;
  edit: (service: Service) => void;
  changed?: () => void;
};

/** A card for each service that has times. */
const Services = ({ paged, pgdokid, whole, edit, changed }: ServicesProps) => {
  const client = useApolloClient();
  const { change, progress } = useListChange(paged);
  const { ask, alerts } = useAlerts();
  /** Gives some rows of a service another status, or takes them away. */
  const editRows =
    (own: Service, become: (row: NonNullable<NonNullable<Service['jadwal']>[number]>) => object | null) => (services: Service[]) =>
      services.map((service) =>
        service.posgrobatid === own.posgrobatid
          ? { ...service, jadwal: service.jadwal?.flatMap((row) => (row ? ((become(row) as typeof row | null) ?? []) : [])) ?? [] }
          : service,
      );

  const turnService = (service: Service, on: boolean) => {
    // the server is told what the status was
    const variables = { pgdokid, posgrobatid: service.posgrobatid, jhstatus: on ? 0 : 1 };
    const refused = 'Terjadi kesalahan saat toggle Layanan (status 0)';
    void change({
      send: () => answerOf(client.mutate({ mutation: mToggleLayanan, variables }), 'toggleLayanan'),
      edit: editRows(service, (row) => ({ ...row, jhstatus: on ? 1 : 0 })),
      failed: refused,
      refused: () => refused,
    });
  };
  const turnSlot = (service: Service, { jhid }: CareSlot, on: boolean) => {
    const failed = 'Terjadi kesalahan saat toggle jadwal';
    void change({
      send: () => answerOf(client.mutate({ mutation: mToggleJadwal, variables: { jhid, jhstatus: on ? 0 : 1 } }), 'toggleJadwal'),
      edit: editRows(service, (row) => (row.jhid === jhid ? { ...row, jhstatus: on ? 1 : 0 } : row)),
      failed,
      refused: () => failed,
    });
  };
  const removeService = (service: Service) =>
    ask({ message: 'Apakah anda yakin ingin menghapus jadwal (layanan)?' }, () => {
      const failed = 'Terjadi kesalahan saat hapus Layanan';
      const variables = { pgdokid, posgrobatid: service.posgrobatid };
      void change({
        send: () => answerOf(client.mutate({ mutation: mHapusLayanan, variables }), 'hapusLayanan'),
        edit: editRows(service, () => null),
        failed,
        refused: () => `${failed} (status 0)`,
      }).then(changed);
    });
  const removeSlot = (service: Service, { jhid }: CareSlot) =>
    ask({ message: 'Apakah anda yakin ingin menghapus jadwal?' }, () => {
      const failed = 'Terjadi kesalahan saat hapus Jadwal';
      void change({
        send: () => answerOf(client.mutate({ mutation: mHapusJadwal, variables: { jhid } }), 'hapusJadwal'),
        edit: editRows(service, (row) => (row.jhid === jhid ? null : row)),
        failed,
        refused: () => `${failed} (status 0)`,
      }).then(changed);
    });

  return (
    <>
      {paged.rows
        .filter(({ jadwal }) => jadwal?.length)
        .map((service) => {
          const slots = slotsOf(service);
          const name = service.obatnama ?? '';
          return (
            <View key={service.posgrobatid} style={styles.card}>
              <View style={styles.head}>
                <Text role="heading" style={styles.name}>
                  {name}
                </Text>
                {whole && (
                  <>
                    <Toggle aria-label={name} value={slots.some(isOn)} onValueChange={(on) => turnService(service, on)} />
                    <IconTouch label={`Hapus ${name}`} name="trash" color={look.danger} size={18} onPress={() => removeService(service)} />
                  </>
                )}
              </View>
              {byDay(slots).map(({ day, slots: times }) => (
                <DayGroup
                  key={day}
                  day={day}
                  slots={times}
                  lit={isNow(times[0]!)}
                  isOn={isOn}
                  onSwitch={(slot, on) => turnSlot(service, slot, on)}
                  onRemove={(slot) => removeSlot(service, slot)}
                />
              ))}
              <Button text="Ubah Jadwal" icon="edit" style={styles.edit} onPress={() => edit(service)} />
            </View>
          );
        })}
      {progress}
      {alerts}
    </>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.soft },
  place: { ...column, flex: 1 },
  content: { flexGrow: 1, paddingBottom: addButtonRoom },
  photo: {
    alignSelf: 'center',
    width: 96,
    height: 96,
    marginTop: 16,
    marginBottom: 8,
    borderRadius: look.round,
    backgroundColor: look.line,
  },
  card: { marginTop: 8, backgroundColor: look.white },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: look.margin, paddingRight: addButtonRoom, paddingTop: 8 },
  name: { ...font.strong, flex: 1 },
  edit: { margin: look.margin, marginRight: addButtonRoom },
});
