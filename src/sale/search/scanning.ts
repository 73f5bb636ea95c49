/** Codes that were scanned while another one is being looked up, in their order. */
export const waitingCodes: string[] = [];
