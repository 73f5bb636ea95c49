import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { useKeyboardVisible } from '#/core/device/useKeyboardVisible';
import type { Navigation } from '#/core/navigation/types';
import { Popup } from '#/core/ui/dialog/Popup';
import { ScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { look } from '#/core/ui/look';
import { NewSaleCustomer, NewSaleDoctor, SaleCustomer, SaleDoctor, type SalePageProps } from '#/sale/customer';

export type CustomerPage = 'Pasien' | 'Dokter' | 'TambahPasien' | 'TambahDokter';

type Ways = { title: string; Page: ComponentType<SalePageProps>; back?: CustomerPage; add?: CustomerPage };

const pages: Record<CustomerPage, Ways> = {
  Pasien: { title: 'Pilih Pelanggan', Page: SaleCustomer, add: 'TambahPasien' },
  Dokter: { title: 'Pilih Dokter', Page: SaleDoctor, add: 'TambahDokter' },
  TambahPasien: { title: 'Tambah Pelanggan', Page: NewSaleCustomer, back: 'Pasien' },
  TambahDokter: { title: 'Tambah Dokter', Page: NewSaleDoctor, back: 'Dokter' },
};

type Props = { navigation: Navigation; page: CustomerPage | undefined; onPage: (page: CustomerPage | undefined) => void };

/** The sale's customer or doctor is chosen or added in a window over the till. */
export const CustomerWindow = ({ navigation, page, onPage }: Props) => {
  const { phase } = useShownDialog(page !== undefined, 100);
  const keyboardStatus = useKeyboardVisible();
  const close = () => onPage(undefined);
  const { title, Page, back, add } = pages[page ?? 'Pasien'];
  return (
    <Popup
      phase={phase}
      label={title}
      // a page takes the focus away with it
      codes={page ? <ScannedCodes key={page} /> : null}
      onPressOutside={close}
      onBack={close}
    >
      <View style={styles.page}>
        {page && (
          <Page
            key={page}
            navigation={navigation}
            keyboardStatus={keyboardStatus}
            onSelected={close}
            onBackPress={() => onPage(back)}
            onAddPress={() => onPage(add)}
          />
        )}
      </View>
    </Popup>
  );
};

const styles = StyleSheet.create({
  page: {
    flex: 1,
    marginVertical: 30,
    marginHorizontal: '12%',
    borderRadius: look.cardRadius,
    overflow: 'hidden',
    backgroundColor: look.white,
  },
});
