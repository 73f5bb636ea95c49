import { StyleSheet, Text, View } from 'react-native';

import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { PickList } from '#/core/ui/dialog/PickList';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, look } from '#/core/ui/look';
import { setState } from '#/sale/state';

type Props = { isVisible: boolean; closeModal: () => void };

export const WarehousePicker = ({ isVisible, closeModal }: Props) => {
  const dispatch = useAppDispatch();
  const gudang = useAppSelector((state) => state.transaksipenjualanReducer.gudang);
  return (
    <PickList
      isVisible={isVisible}
      closeModal={closeModal}
      title="Pilih Gudang"
      data={gudang.gudlist}
      nameOf={({ gudnama }) => gudnama}
      isCurrent={({ gudid }) => String(gudid) === String(gudang.gudid)}
      onPick={({ gudid, gudnama }) => {
        dispatch(setState({ gudang: { ...gudang, gudid, gudnama }, cari: '' }));
        closeModal();
      }}
    />
  );
};

export const SalesPicker = ({ isVisible, closeModal }: Props) => {
  const dispatch = useAppDispatch();
  const sales = useAppSelector((state) => state.transaksipenjualanReducer.sales);
  return (
    <PickList
      isVisible={isVisible}
      closeModal={closeModal}
      title="Pilih Sales"
      searchBar={{ placeholderPhone: 'Cari Nama Sales', placeholderTablet: 'Cari Nama Sales' }}
      data={sales.saleslist.filter(({ user_id }) => String(user_id) !== String(sales.user_id))}
      nameOf={({ nama_lengkap }) => nama_lengkap || '-'}
      isCurrent={() => false}
      onPick={({ user_id, nama_lengkap }) => {
        dispatch(setState({ sales: { ...sales, user_id, nama_lengkap }, cari: '' }));
        closeModal();
      }}
      AdditionalTopComponent={sales.user_id === null ? undefined : Chosen}
    />
  );
};

/** The sales person so far, who can be taken out again. */
const Chosen = ({ propsModal: { closeModal } }: { propsModal: Pick<Props, 'closeModal'> }) => {
  const dispatch = useAppDispatch();
  const name = useAppSelector((state) => state.transaksipenjualanReducer.sales.nama_lengkap) || '-';
  const remove = () => {
    dispatch(setState({ sales: { user_id: null, nama_lengkap: null, saleslist: [] }, cari: '' }));
    closeModal();
  };
  return (
    <View style={styles.chosen}>
      <Icon name="tag" size={15} />
      <Text style={styles.name} numberOfLines={1}>
        {name}
      </Text>
      <IconTouch label={`Hapus ${name}`} name="times" size={18} color={look.danger} onPress={remove} />
    </View>
  );
};

const styles = StyleSheet.create({
  chosen: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginHorizontal: look.margin,
    marginBottom: 8,
    paddingLeft: 12,
    borderWidth: 1.5,
    borderColor: look.brand,
    borderRadius: look.radius,
  },
  name: { ...font.body, flex: 1 },
});
