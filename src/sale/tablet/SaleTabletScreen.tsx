import { useEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { LogGenerateTS } from '#/core/server/eventBus';
import { look } from '#/core/ui/look';
import { SalePhoneScreen, type TillHandle } from '#/sale/phone/SalePhoneScreen';
import type { SaleScreenProps } from '#/sale/SaleScreen';
import { saleStamp } from '#/sale/saleStamp';
import { ItemSearch } from '#/sale/search/ItemSearch';

import { CustomerTotal } from './CustomerTotal';
import { type CustomerPage, CustomerWindow } from './CustomerWindow';
import { PromoButton } from './PromoButton';
import { TabletHeader } from './TabletHeader';

/** The counter on a tablet held sideways: the item search on the left, the cart on the right. */
export const SaleTabletScreen = ({ navigation, giveUpSale }: SaleScreenProps) => {
  const till = useRef<TillHandle>(null);
  const press = (operation: keyof TillHandle) => till.current?.[operation]();
  const [page, setPage] = useState<CustomerPage>();
  const { width, height } = useWindowDimensions();
  // a tablet that was turned: the cart needs its width, and the head that of the whole screen
  const upright = width < height;
  const { top } = useSafeAreaInsets();
  useEffect(() => void LogGenerateTS(saleStamp()), []);
  const header = <TabletHeader press={press} onPage={setPage} />;
  return (
    <View style={styles.page}>
      {upright && header}
      <View style={styles.halves}>
        <View style={[styles.search, upright && styles.half]}>
          {!upright && header}
          <ItemSearch navigation={navigation} embedded />
          <PromoButton onPress={() => press('showModalInfoPromo')} />
        </View>
        <View style={styles.half}>
          <CustomerTotal top={upright ? 0 : top} />
          <SalePhoneScreen navigation={navigation} giveUpSale={giveUpSale} refs={(handle) => (till.current = handle)} />
        </View>
      </View>
      <CustomerWindow navigation={navigation} page={page} onPage={setPage} />
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.white },
  halves: { flex: 1, flexDirection: 'row' },
  search: { flex: 2, borderRightWidth: 1, borderRightColor: look.line },
  half: { flex: 1 },
});
