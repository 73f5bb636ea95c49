/** The switches of a tenant that the app knows, by what they do; `pcare` is a private doctor's. */
export const customFeature = {
  /** Dental records. */
  dentalRecords: 75,
  /** The outlet numbers its patients' records itself. */
  ownRecordNumbers: 76,
  /** Stock is kept by batch. */
  batches: 82,
  /** A sale's total is rounded up to a multiple of 100. */
  roundsUp: 109,
  /** A stock count starts at "0.00", not empty. */
  countsFromZero: 118,
  /** Visits are also registered with BPJS PCare. */
  pcare: 121,
  /** Nobody marks an order as picked up by hand. */
  noPickupByHand: 123,
  /** Sales are saved at an address of their own. */
  savesApart: 128,
};
export type FeatureName = keyof typeof customFeature;

/** A switch of the tenant's, known by its number. */
export type CustomFeature = { cst_id: number | string | null };

export const hasFeature = (features: CustomFeature[], name: FeatureName): boolean =>
  features.some(({ cst_id }) => Number(cst_id) === customFeature[name]);
