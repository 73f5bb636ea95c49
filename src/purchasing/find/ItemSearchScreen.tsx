import { useIsFocused } from '@react-navigation/native';
import { useCallback } from 'react';

import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { types } from '#/core/store/types';
import { ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { ProgressDialog } from '#/core/ui/Progress';
import { apiComboSatuanObat, apiPencarian, usePurchaseAction } from '#/purchasing/api';
import { plain } from '#/purchasing/arithmetic';
import { type FoundItem, newLine } from '#/purchasing/lines';
import { pemMultiFunc, setPurchase } from '#/purchasing/state';

import { FindPage, PickRow, type Search, useFind } from './FindPage';

/** Finds the item that is to be bought, by its code or name, else by its bar code. */
export const ItemSearchScreen = ({ navigation }: ScreenProps) => {
  const dispatch = useAppDispatch();
  const { pemHeader, pemDetail, cariItem } = useAppSelector((state) => state.pembelianReducer);
  const { gudid, pemojenis, setting_group } = pemHeader;
  const ask = useCallback(
    async ({ carimobile, limit, offset }: Search) => {
      const search = { gudid, pemojenis, cariItem: carimobile, limit, offset };
      const found = await apiPencarian(search, 'obatkode_obatnama');
      return found.length || offset ? found : apiPencarian(search, 'barcode');
    },
    [gudid, pemojenis],
  );
  const find = useFind(ask, cariItem);
  // what is scanned over the editor is for the cart, which opens next
  useScannedCodes((code) => {
    dispatch(setPurchase('cariItem', code));
    find.submit({ carimobile: code });
  }, useIsFocused());
  const [ubahObat, opening] = usePurchaseAction(async (item: FoundItem) => {
    const data = { ...newLine(item, pemHeader, pemDetail, plain), satuan: await apiComboSatuanObat(item.obatid) };
    dispatch(pemMultiFunc({ value: { index: 0, screen: 'menuPembelianCari', data } }, types.pemSetUbahItemType));
    navigation.navigate('menuPembelianUbah');
  });
  const showsStock = Number(setting_group.gr_sostok) === 1;
  return (
    <FindPage
      navigation={navigation}
      find={find}
      hint="Cari Barcode/Kode/Nama Obat"
      text={cariItem}
      onType={(text) => dispatch(setPurchase('cariItem', text))}
      failed="Proses pencarian gagal"
      keyOf={({ obatid, sodid }) => `${obatid} ${sodid}`}
      renderItem={(item) => (
        <PickRow
          name={item.obatnama}
          facts={[
            item.obatkode,
            String(item.gudid ?? ''),
            ...(showsStock ? [`${toCurrency(readAmount(item.stok) / readAmount(item.sodhasilkonversi), 2)} ${item.sonama}`] : []),
          ]}
          onPick={() => void ubahObat(item)}
        />
      )}
    >
      <ProgressDialog visible={opening} message="Loading..." />
      <ReadyForCodes />
    </FindPage>
  );
};
