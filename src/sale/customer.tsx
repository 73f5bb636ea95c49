import { useCallback } from 'react';

import type { Navigation } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { type CustomerRow, type DoctorRow, isMember } from '#/customers/choices';
import { CustomerForm } from '#/customers/CustomerForm';
import { DoctorForm } from '#/customers/DoctorForm';
import type { PageProps } from '#/customers/page';
import { CustomerPicker, DoctorPicker } from '#/customers/pickers';
import { resetDetailDokter, resetDetailPasien, setDetailObj } from '#/sale/state';
import type { Detail, PriceLevel } from '#/sale/types';

/** Price and unit level; who has none is on the first. */
const level = (text: string | null) => parseInt(text ?? '', 10) || 1;

/** What a customer brings into the sale. */
export const customerDetail = (row: CustomerRow): Partial<Detail> => ({
  pasid: row.pasid ?? '',
  pasnama: row.pasnama ?? '',
  jenisharga: level(row.pasjenisharga) as PriceLevel,
  jenissatuan: level(row.pasjenissatuan),
  pastelp: row.pastelp ?? '',
  inputpasien: row.label ?? '',
  pasmember: isMember(row),
  pasidravika: row.idravika ?? '',
  pasidgen: row.pasidgen ?? '',
  pasjumkupon: row.jumKupon ?? 0,
  passaldopoin: row.saldoPoin ?? 0,
});

const doctorDetail = (row: DoctorRow): Partial<Detail> => ({
  dokid: row.dokid ?? '',
  doknama: row.doknama ?? '',
  dokspesialis: row.dokspesialis ?? '',
  labeldokter: row.label ?? '',
});

/** `onSelected` closes the window that the page is in: the sale has its customer or doctor. */
export type SalePageProps = PageProps & { onSelected?: () => void };

const toSale = (navigation: Navigation) => navigation.navigate('menuTransPenjualanObat', undefined, { pop: true });

export const SaleCustomer = ({ onSelected, ...page }: SalePageProps) => {
  const dispatch = useAppDispatch();
  const id = useAppSelector((state) => state.transaksipenjualanReducer.detail.pasid);
  const name = useAppSelector((state) => state.transaksipenjualanReducer.detail.pasnama);
  const choose = useCallback(
    (row?: CustomerRow) => {
      dispatch(row ? setDetailObj(customerDetail(row)) : resetDetailPasien());
      onSelected?.();
    },
    [dispatch, onSelected],
  );
  const add = () => page.navigation.navigate('menuTransPenjualanDetailTambahPasien');
  return <CustomerPicker onAddPress={add} {...page} chosen={{ id, name }} onChoose={choose} />;
};

export const SaleDoctor = ({ onSelected, ...page }: SalePageProps) => {
  const dispatch = useAppDispatch();
  const id = useAppSelector((state) => state.transaksipenjualanReducer.detail.dokid);
  const name = useAppSelector((state) => state.transaksipenjualanReducer.detail.doknama);
  const choose = useCallback(
    (row?: DoctorRow) => {
      dispatch(row ? setDetailObj(doctorDetail(row)) : resetDetailDokter());
      onSelected?.();
    },
    [dispatch, onSelected],
  );
  const add = () => page.navigation.navigate('menuTransPenjualanDetailTambahDokter');
  return <DoctorPicker onAddPress={add} {...page} chosen={{ id, name }} onChoose={choose} />;
};

/** A new customer is the sale's at once. */
export const NewSaleCustomer = ({ onSelected, ...page }: SalePageProps) => {
  const dispatch = useAppDispatch();
  return (
    <CustomerForm
      {...page}
      onAdded={({ label, ...customer }) => {
        dispatch(
          setDetailObj({
            ...customer,
            inputpasien: label,
            pasmember: false,
            pasidravika: '',
            pasidgen: '',
            pasjumkupon: 0,
            passaldopoin: 0,
            jenisharga: 1,
            jenissatuan: 1,
          }),
        );
        (onSelected ?? (() => toSale(page.navigation)))();
      }}
    />
  );
};

export const NewSaleDoctor = ({ onSelected, ...page }: SalePageProps) => {
  const dispatch = useAppDispatch();
  return (
    <DoctorForm
      {...page}
      onAdded={(doctor) => {
        dispatch(setDetailObj(doctor));
        (onSelected ?? (() => toSale(page.navigation)))();
      }}
    />
  );
};
