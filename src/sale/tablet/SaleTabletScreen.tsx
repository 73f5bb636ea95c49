import { useEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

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
  useEffect(() => void LogGenerateTS(saleStamp()), []);
  return (
    <View style={styles.page}>
      <View style={[styles.search, width < height && styles.upright]}>
        <TabletHeader press={press} onPage={setPage} />
        <ItemSearch navigation={navigation} embedded />
        <PromoButton onPress={() => press('showModalInfoPromo')} />
      </View>
      <View style={styles.cart}>
        <CustomerTotal />
        <SalePhoneScreen navigation={navigation} giveUpSale={giveUpSale} refs={(handle) => (till.current = handle)} />
      </View>
      <CustomerWindow navigation={navigation} page={page} onPage={setPage} />
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, flexDirection: 'row', backgroundColor: look.white },
  search: { flex: 2, borderRightWidth: 1, borderRightColor: look.line },
  /** A tablet that was turned: the cart needs its width. */
  upright: { flex: 1 },
  cart: { flex: 1 },
});
