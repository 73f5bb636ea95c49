import { setObat, setObatkon } from '#/inventory/stockOpname';

/** Goods of the outlet's own, and goods on consignment. */
export const kinds = {
  regular: {
    title: 'Stok Opname',
    obatjenis: 'NONKONSINYASI',
    item: 'obat',
    setItem: setObat,
    box: 'batch0',
    url: 'stokopname',
    /** How long the server's words stay, in seconds. */
    toast: 10,
  },
  consigned: {
    title: 'Stok Opname Konsinyasi',
    obatjenis: 'KONSINYASI',
    item: 'obatkon',
    setItem: setObatkon,
    box: 'batch0Kon',
    url: 'stokopnamekonsinyasi',
    toast: 5,
  },
} as const;

export type CountKind = (typeof kinds)[keyof typeof kinds];
