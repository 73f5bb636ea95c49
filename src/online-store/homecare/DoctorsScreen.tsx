import { useCallback, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { fotoUserDefault } from '#/core/cloud/pictures';
import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { outletOf } from '#/core/session/outlet';
import { useSession } from '#/core/session/useSession';
import { branch } from '#/core/stage/branch';
import { SentSearch } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { ListRow } from '#/core/ui/ListRow';
import { column, fullPage, look, portrait } from '#/core/ui/look';

import { type Doctor, qLoadDokter, rowsOrFail } from './documents';

type OutletSession = Record<'appid' | 'app_jenis' | 'apt_nama' | 'apt_logo' | 'kl_nama' | 'kl_logo' | 'imgUri', string>;
export const useOutlet = (): OutletSession | undefined =>
  useSession('appid', 'app_jenis', 'apt_nama', 'apt_logo', 'kl_nama', 'kl_logo', 'imgUri');

type Person = Pick<Doctor, 'dokid' | 'doknama' | 'dokfoto'>;
/** Number 0 is the outlet itself. */
export const isOutletItself = ({ dokid }: Pick<Person, 'dokid'>): boolean => Number(dokid) === 0;
export const nameOf = (doctor: Person, outlet: OutletSession): string =>
  isOutletItself(doctor) ? outletOf(outlet).name : (doctor.doknama ?? '');
export function photoOf(doctor: Person, outlet: OutletSession): string {
  if (isOutletItself(doctor)) return outlet.imgUri + outletOf(outlet).logo;
  return doctor.dokfoto ? `${branch.serverApp}foto-dokter/${doctor.dokfoto}` : fotoUserDefault;
}

/** Who gives home care, to choose whose schedule to look at. */
export const DoctorsScreen = ({ navigation }: ScreenProps) => {
  const outlet = useOutlet();
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Jadwal Home Care" backButtonSpecial menuButton />
      {outlet && <Doctors outlet={outlet} navigation={navigation} />}
    </View>
  );
};

const Doctors = ({ outlet, navigation }: { outlet: OutletSession } & Pick<ScreenProps, 'navigation'>) => {
  const [cari, setCari] = useState('');
  const paged = usePagedQuery({
    query: qLoadDokter,
    variables: { a: outlet.appid, cari, limit: 10, offset: 0 },
    rows: ({ loadDokter }) => rowsOrFail(loadDokter),
  });
  const { refresh } = paged;
  const draw = useCallback(
    (doctor: Doctor) => (
      <ListRow
        name={nameOf(doctor, outlet)}
        facts={
          isOutletItself(doctor)
            ? []
            : [
                `Spesialisasi : ${doctor.dokspesialis || '-'}`,
                `No. STR : ${doctor.doknostr || '-'}`,
                `Memiliki ${doctor.jumlahJadwal ?? 0} jadwal`,
              ]
        }
        before={<Image source={{ uri: photoOf(doctor, outlet) }} alt="" style={styles.photo} />}
        onPress={() => navigation.navigate('detailJadwalHomeCare', { ...doctor, changed: refresh })}
      />
    ),
    [outlet, navigation, refresh],
  );
  return (
    <>
      <View style={styles.search}>
        <SentSearch placeholder="Cari Nama Dokter/No. STR/Spesialisasi" onSearch={setCari} />
      </View>
      <PagedList
        paged={paged}
        refreshControl
        keyOf={({ pgdokid }) => String(pgdokid)}
        texts={{ failed: 'Terjadi kesalahan saat ambil data dokter.' }}
        message={paged.state === 'done' && !paged.rows.length ? 'Tidak ada data yang ditemukan.' : undefined}
        renderItem={draw}
      />
    </>
  );
};

const styles = StyleSheet.create({
  search: { ...column, padding: look.margin },
  photo: portrait(56),
});
