import { graphql, type RowOf } from '#/core/server/graphql';

export const loadGudang = graphql(`
  query ($input: reqUtils!) {
    stokOpnameloadgudangbatch(inputUtils: $input) {
      gudid
      gudnama
      guddefault
    }
  }
`);

export const cekBarcode = graphql(`
  query ($input: reqUtils!) {
    stokOpnameBCbatch2(inputUtils: $input) {
      status
      Items {
        obatid
        sodid
        sodbarcode
        sodbarcode1
        gudid
        lokid
        soid
        stok
        mutkonversi
        katonama
        golonama
        obatjenis
        obatkode
        obatnama
        sonama
        sodhasilkonversi
        sonama1
        sonama2
        sonama3
        sonama4
      }
      errors {
        message
      }
    }
  }
`);

const batchFields = `
  golonama
  gudid
  gudnama
  katonama
  kon1
  kon2
  kon3
  kon4
  lokid
  loknama
  mshhpp
  mshid
  mshnobatch
  mshstatus_batch
  mshtglexpired
  mutkonversi
  obatid
  obatjenis
  obatkode
  obatnama
  sodbarcode1
  sodbarcode2
  sodbarcode3
  sodbarcode4
  sodid1
  sodid2
  sodid3
  sodid4
  soid1
  soid2
  soid3
  soid4
  sonama
  sodhasilkonversi
  sonama1
  sonama2
  sonama3
  sonama4
  sodurut1
  sodurut2
  sodurut3
  sodurut4
  stok
  stok1
  stok2
  stok3
  stok4
`;
const countedFields = `
  ${batchFields}
  stoknyata1
  stoknyata2
  stoknyata3
  stoknyata4
  sodhasilkonversi1
  sodhasilkonversi2
  sodhasilkonversi3
  sodhasilkonversi4
`;

export const batches = graphql(`
  mutation ($input: reqUtils!) {
    utilitasGroupbatch(inputUtils: $input) {
      status
      Items {
        ${batchFields}
      }
      errors {
        message
      }
    }
  }
`);

/** Looks through the counts and names the file that the saving has to give. */
export const batchesv2 = graphql(`
  mutation ($input: reqUtils!) {
    utilitasGroupbatchv2(inputUtils: $input) {
      status
      file_name
      Items {
        ${countedFields}
      }
      ItemsValidasi {
        ${countedFields}
      }
      errors {
        message
      }
    }
  }
`);

export const stokUpdatev2 = graphql(`
  mutation ($input: reqUtils!) {
    stokOpnamebatchv2(inputUtils: $input) {
      gak
      errors {
        message
      }
    }
  }
`);

export type Found = RowOf<typeof cekBarcode, 'Items'>;
/** A batch in each unit of its item: `sodid1`, `stok1` are those of the smallest. */
export type Batch = RowOf<typeof batches, 'Items'>;
/** The same with what was counted. */
export type CheckedBatch = RowOf<typeof batchesv2, 'Items'>;
