import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Map } from '#/core/device/Map';
import type { MapHandle } from '#/core/device/mapProps';
import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { addressAt, type Point, pointOf } from '#/core/server/maps';
import { SearchField } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, fullPage, look, shadow } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';

/** The user moves the map under a mark that stands still, or looks for an address. */
export const LocationScreen = ({ navigation, route }: ScreenProps<{ start?: Point }>) => {
  const map = useRef<MapHandle>(null);
  const [region, setRegion] = useState<Point>();
  const [alamat, setAlamat] = useState('');
  const [cari, setCari] = useState('');
  const [looking, setLooking] = useState(0);
  /** An address counts for the place that was asked about last. */
  const asked = useRef(0);

  const updateRegion = async (centre: Point) => {
    const mine = (asked.current += 1);
    setRegion(centre);
    // an earlier address belongs to another place
    setAlamat('');
    setLooking(mine);
    const found = await addressAt(centre);
    if (mine !== asked.current) return;
    setAlamat(found ?? 'Tidak diketahui');
    setLooking(0);
  };
  const [getLatLongFromSearch, searching] = useAction(async () => {
    if (!cari.trim()) return;
    const found = await pointOf(cari);
    if (found) map.current?.moveTo({ latitude: found.latitude, longitude: found.longitude });
  });
  const select = () => region && navigation.popTo('menuOrderTrainer', { ...region, alamat });

  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Pilih Lokasi" backButton menuButton notifOrderChatVisible={false} />
      <SearchField
        placeholder="Ketik Alamat Anda"
        style={styles.search}
        value={cari}
        onChangeText={setCari}
        onSubmitEditing={() => void getLatLongFromSearch()}
        onPressIcon={() => void getLatLongFromSearch()}
      />
      <View style={styles.map}>
        <Map ref={map} start={route.params?.start} onRest={(centre) => void updateRegion(centre)} />
        <View style={styles.mark}>
          <View style={styles.address}>
            <Text style={[font.body, styles.text]}>{looking ? 'Loading...' : region ? alamat : 'Geser peta atau cari alamat Anda'}</Text>
            {region && <IconTouch label="Pilih lokasi ini" name="check" color={look.go} onPress={select} />}
          </View>
          <Icon name="map-marker-alt" size={32} color={look.danger} />
        </View>
      </View>
      <ProgressDialog visible={searching} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({
  search: { margin: look.margin },
  map: { flex: 1, overflow: 'hidden' },
  // its tip is the middle of the map
  mark: { position: 'absolute', left: 0, right: 0, bottom: '50%', alignItems: 'center', gap: 4, pointerEvents: 'box-none' },
  address: {
    flexDirection: 'row',
    alignItems: 'center',
    maxWidth: '86%',
    minHeight: look.touch,
    paddingHorizontal: 12,
    borderRadius: look.radius,
    backgroundColor: look.white,
    ...shadow,
  },
  text: { flexShrink: 1 },
});
