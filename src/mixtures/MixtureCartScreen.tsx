import { useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, type TextInput, View } from 'react-native';
import { useStore } from 'react-redux';

import { useBackHandler } from '#/core/device/backButton';
import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import { useIsOpen } from '#/core/hooks/useIsOpen';
import type { ScreenProps } from '#/core/navigation/types';
import { wait } from '#/core/server/inTime';
import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Field } from '#/core/ui/form/Field';
import { finishTyping } from '#/core/ui/form/typing';
import { useTyped } from '#/core/ui/form/useTyped';
import { look } from '#/core/ui/look';
import { findLine } from '#/sale/cart/cart';
import { addToCart, editCart } from '#/sale/cart/editCart';
import { newHead } from '#/sale/cart/groups';
import { constrctInCart } from '#/sale/cart/keys';
import { isPrescriptionHead } from '#/sale/cart/lines';
import { withLoadingPJ } from '#/sale/cart/loading';
import { lineOf } from '#/sale/cart/rows';
import { ItemSearch } from '#/sale/search/ItemSearch';
import type { CartLine } from '#/sale/types';

import { GroupCart } from './GroupCart';
import { TemplateSearch } from './TemplateSearch';
import { useGroup } from './useGroup';

export type MixtureParams = {
  type?: string;
  /** The head of the mixture to edit; else a new one is made. */
  item?: CartLine;
  /** The head of the prescription that a new mixture belongs to. */
  head?: CartLine | null;
  isNew?: boolean;
};

/** Compounds a mixture: so much of each part makes one unit of it. */
export const MixtureCartScreen = ({ navigation, route }: ScreenProps<MixtureParams>) => {
  const { item, head: given, isNew = false } = route.params ?? {};
  const prescription = given && isPrescriptionHead(given) ? given : null;
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const cart = () => store.getState().transaksipenjualanReducer.cart;
  const [made] = useState(() => item ?? newHead(cart(), 'racikan', { prescription }));
  const { warn, ask, alerts } = useAlerts();
  const group = useGroup(made, { ask });
  const { head, filled } = group;
  const named = Boolean(head.obatnama);

  const field = useRef<TextInput>(null);
  const isOpen = useIsOpen();
  /** As it is this moment: a button that finishes the typing goes on before the screen is drawn anew. */
  const current = () => lineOf(store.getState(), constrctInCart(made));
  const { typed, type, finish } = useTyped(({ text }) => {
    const obatnama = text.trim();
    const line = current();
    const before = (line ?? made).obatnama;
    if (!obatnama && before) warn('Nama racikan tidak boleh kosong!');
    if (!obatnama) return !before;
    // whoever leaves a new mixture while naming it doesn't want it
    if (obatnama === before || !(line || isOpen())) return true;
    // what is taken from the searches waits until the mixture stands under its name
    void dispatch(withLoadingPJ(() => wait(2000)));
    if (line) dispatch(editCart(line, { kind: 'update', line: { ...line, obatnama } }));
    else dispatch(addToCart([...(prescription && findLine(cart(), prescription) < 0 ? [prescription] : []), { ...made, obatnama }]));
    return true;
  });
  const typing = useKeyboardVisible();
  // a keyboard that was put away leaves its field behind, still being typed in
  useEffect(() => {
    if (!typing) Keyboard.dismiss();
  }, [typing]);

  const search = () => {
    if (field.current?.isFocused()) field.current.blur();
    else if (named) navigation.navigate('menuSearchObat', { type: 'racikan', head });
    else navigation.replace('menuSearchRacikan', { type: 'racikan', head: prescription ?? head, isNew });
  };
  const takeBack = () => {
    if (isNew) {
      group.remove();
      return navigation.replace('menuDetailRacikan', { type: 'racikan', head: given, isNew: true });
    }
    group.takeBack();
    return navigation.goBack();
  };
  const onBack = () => {
    if (!finishTyping()) return;
    if ((current() ?? made).obatnama) group.askBack(takeBack);
    else navigation.goBack();
  };
  useBackHandler(() => {
    onBack();
    return true;
  });

  return (
    <>
      <GroupCart
        {...{ navigation, head, filled, warn, ask, onBack }}
        title={`${isNew ? 'Tambah' : 'Ubah'} Racikan`}
        name={(tablet) => (
          <View style={styles.name}>
            <Field
              ref={field}
              placeholder="Masukkan Nama Racikan"
              autoCapitalize="sentences"
              maxLength={200}
              editable={String(head.obatid).includes('racikan')}
              containerStyle={styles.field}
              value={typed ?? head.obatnama ?? ''}
              onChangeText={type}
              onBlur={() => void finish()}
            />
            {!tablet && <Button icon={named ? 'tablets' : 'search'} text={named ? 'Cari Obat' : 'Cari'} onPress={search} />}
          </View>
        )}
        search={() =>
          named ? (
            <ItemSearch embedded navigation={navigation} type="racikan" head={head} />
          ) : (
            <TemplateSearch embedded navigation={navigation} head={prescription} isNew={isNew} />
          )
        }
        empty={(tablet) => ({
          title: 'Keranjang racikan',
          description: `Cari obat racikan di ${tablet ? 'kolom pencarian' : 'icon cari'} racikan atau masukkan nama racikan baru`,
          onIconPress: () => field.current?.focus(),
        })}
        foot={
          named && filled
            ? {
                backText: isNew ? 'Batal' : 'Kembali',
                total: Math.trunc(head.total ?? 0),
                onBack,
                onSave: () => group.askSave(navigation.goBack),
              }
            : undefined
        }
      />
      {alerts}
    </>
  );
};

const styles = StyleSheet.create({
  name: { flexDirection: 'row', alignItems: 'center', gap: 8, padding: look.margin },
  field: { flex: 1 },
});
