import { types } from '#/core/store/types';

import type { SaleState } from './slice';
import type { CartLine, Detail, Id, Invoice, MemberPromotion, PromotionChoice } from './types';

export type { SaleState };

/** Replaces whole fields: one who changes a part of `gudang`, `sales` or `detail` hands in the whole record. */
export const setState = (payload: Partial<SaleState>) => ({ type: types.penjualansetState, payload });

export const addPjToCartAct = (payload: { item: CartLine }) => ({ type: types.addPjToCart, payload });
export const updatePjToCartAct = (payload: { index: number; item: Partial<CartLine> }) => ({ type: types.updatePjToCart, payload });
/** Takes the whole group along when the line is its head. */
export const removePjToCartAct = (payload: CartLine) => ({ type: types.removePjToCart, payload });

export const setDetailObj = (payload: Partial<Detail>) => ({ type: types.penjualandetailObjAct, payload });
/** @unused */
export const setDetail = (payload: { field: keyof Detail; value: unknown }) => ({ type: types.penjualandetailAct, payload });
/** @unused */
export const setPasid = (payload: Id) => ({ type: types.penjualanpasienreg, payload });
/** @unused */
export const setDokid = (payload: Id) => ({ type: types.penjualandokterreg, payload });
export const resetDetailPasien = () => ({ type: types.penjualandetailresetpasien });
export const resetDetailDokter = () => ({ type: types.penjualandetailresetdokter });

/** A new sale: customer, doctor, sales person and cart go; warehouse, shift, settings and discount access stay. */
export const penjualanReset = () => ({ type: types.penjualandetailreset });
/** @unused */
export const penjualanRetry = (payload: boolean) => ({ type: types.penjualanretry, payload });

export const setStgMembership = (payload: Partial<MemberPromotion>) => ({ type: types.penjualansetstgmembership, payload });
export const setStgPaketInfo = (payload: Partial<SaleState['stgpaketinfo']>) => ({ type: types.penjualansetstgpaketinfo, payload });
/** @unused */
export const setShift = (payload: string) => ({ type: types.penjualansetshift, payload });

/** @unused */
export const setDate = (payload: Date) => ({ type: types.penjualandetaildateAct, payload });
/** @unused */
export const setIntervalpj = (payload: Date) => ({ type: types.penjualandetailintervalAct, payload });
/** @unused */
export const openDatePicker = (payload: boolean) => ({ type: types.penjualandetailopendateAct, payload });

export const setScanBarcode = (payload: string) => ({ type: types.penjualanscanbarcode, payload });
/** @unused */
export const penjualanSetSearch = (payload: string) => ({ type: types.penjualansubmitsearch, payload });
/** @unused */
export const penjualanOpenSearch = (payload: 0 | 1) => ({ type: types.penjualanopensearch, payload });
/** @unused */
export const penjualanSetDirect = (payload: object) => ({ type: types.penjualansetdirect, payload });

/** The invoice of a new sale. */
export const intialfakturdetail = (): Invoice => ({
  pjjenis: 'tunai',
  pjdiskon: '0.00',
  pjdiskontext: '0',
  pjpajak: '0.00',
  pjpajaktext: '0',
  pjbiaya: '0',
  pjnofaktur: '',
  pjfakturpajak: '',
  pjtunai: '0',
  pjdp: '0.00',
  durasihari: '0',
  jmltunai: '0.00',
  pjkartu: '0.00',
  bankid: '',
  pjket: '',
  noresep: '',
});

/** What the sale screen and the payment screens start from. */
export const indexState = () => ({
  fakturdetail: intialfakturdetail(),
  /** The total is rounded up to a multiple of this when the tenant has that feature (`cstmbralon`, unknown at first). */
  pjbulat: 100,
  cstmbralon: null as boolean | null,
  opsipromo: { diskonmemberSelected: true, kuponmemberSelected: false, poinmemberSelected: false } as PromotionChoice,
  stgqrisaktif: 0,
  qrisMinBelanja: 0,
  qrisMaxBelanja: 0,
  settingQrisLoaded: false,
});
