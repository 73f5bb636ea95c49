import { toCurrency } from '#/core/format/money';

/** 450,00 M or 3,20 KM */
export const distanceText = (km: number, [metre, kilometre] = [' M', ' KM']): string =>
  km < 1 ? toCurrency(km * 1000, 2) + metre : toCurrency(km, 2) + kilometre;

/** What a trainer's way costs: by whole kilometres, of which each way has one. */
export const transportFee = (rate: number, km: number): number => rate * Math.max(1, Math.ceil(km));
