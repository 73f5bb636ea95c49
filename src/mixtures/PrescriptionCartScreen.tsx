import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'react-redux';

import { useBackHandler } from '#/core/device/backButton';
import type { ScreenProps } from '#/core/navigation/types';
import type { RootState } from '#/core/store/store';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Field } from '#/core/ui/form/Field';
import { look } from '#/core/ui/look';
import { newHead } from '#/sale/cart/groups';
import { ItemSearch } from '#/sale/search/ItemSearch';
import type { CartLine } from '#/sale/types';

import { GroupCart } from './GroupCart';
import { useGroup } from './useGroup';

/** Gathers what a doctor has prescribed: items, and mixtures of its own. */
export const PrescriptionCartScreen = ({ navigation, route }: ScreenProps<{ item?: CartLine }>) => {
  const store = useStore<RootState>();
  const [made] = useState(() => route.params?.item ?? newHead(store.getState().transaksipenjualanReducer.cart, 'resep'));
  const { warn, ask, alerts } = useAlerts();
  const group = useGroup(made, { ask });
  const { head, filled, isInCart } = group;
  const onBack = () =>
    void group.askBack(() => {
      group.takeBack();
      navigation.goBack();
    });
  useBackHandler(() => {
    onBack();
    return true;
  });

  return (
    <>
      <GroupCart
        {...{ navigation, head, filled, warn, ask, onBack }}
        title="Resep"
        name={(tablet) => (
          <View style={styles.name}>
            <Field readOnly title="Resep" placeholder="Masukkan Nama Racikan" containerStyle={styles.field} value={head.obatnama ?? ''} />
            {!tablet && (
              <>
                <Button icon="tablets" text="Cari Obat" onPress={() => navigation.navigate('menuSearchObat', { type: 'resep', head })} />
                <Button
                  icon="pills"
                  text="Racikan"
                  onPress={() => navigation.navigate('menuDetailRacikan', { type: 'resep', head, isNew: true })}
                />
              </>
            )}
          </View>
        )}
        search={() => <ItemSearch embedded navigation={navigation} type="resep" head={head} />}
        empty={() => ({
          title: 'Keranjang resep',
          description: 'Cari obat di kolom pencarian untuk menambahkan obat di dalam resep',
        })}
        foot={isInCart ? { total: head.total ?? 0, onBack, onSave: () => group.askSave(navigation.goBack) } : undefined}
      />
      {alerts}
    </>
  );
};

const styles = StyleSheet.create({
  name: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, padding: look.margin },
  field: { flexGrow: 1, flexBasis: 64 },
});
