import type { Answer } from '#/core/server/answer';
import { getJson, joinUrl, postJson, ServerError } from '#/core/server/post';
import { APIKEY_RAJAONGKIR, BITESHIP_KEY, outside } from '#/core/stage/config';

export type Shipment = {
  /** The latest first. */
  steps: { text: string; time: string }[];
  /** A page that follows the courier on a map. */
  link?: string;
};

/** What a service's own answer says in place of a shipment. Without an answer nobody knows anything. */
function refusal<T>(answer: Answer<T>): Answer<never> & { kind: 'refused' | 'failed' } {
  const body = answer.kind === 'failed' ? answer.error instanceof ServerError && answer.error.body : answer.data;
  const { rajaongkir, message, error } = Object(body) as { rajaongkir?: Waybill; message?: unknown; error?: unknown };
  const said = rajaongkir?.status?.description || message || error;
  if (typeof said === 'string') return { kind: 'refused', status: 0, message: said, data: undefined as never };
  return answer.kind === 'failed' ? answer : { kind: 'failed', error: new Error('the answer says nothing') };
}

type Waybill = {
  status?: { code?: number | string; description?: string };
  result?: {
    manifest?:
      | {
          manifest_code?: string | null;
          manifest_description?: string | null;
          manifest_date?: string | null;
          manifest_time?: string | null;
          city_name?: string | null;
        }[]
      | null;
  };
};

/** The courier's code as the tracking service knows it. */
export const courierCode = (kurir: string | null | undefined): string => (kurir ?? '').trim().toLowerCase();

const inBrackets = (text: string | null | undefined) => text && `[${text}]`;
const latestFirst = <Step extends { time: string }>(steps: Step[]) => steps.sort((one, other) => (one.time < other.time ? 1 : -1));

/** Asks for a parcel by its waybill; refused when the courier doesn't know it. */
export async function askWaybill(waybill: string, kurir: string | null | undefined): Promise<Answer<Shipment>> {
  const body = { key: APIKEY_RAJAONGKIR, waybill, courier: courierCode(kurir) };
  const answer = await postJson<{ rajaongkir?: Waybill }>(joinUrl(outside.rajaongkir, 'waybill'), body, { done: 'any' });
  const found = answer.kind === 'done' ? answer.data?.rajaongkir : undefined;
  if (Number(found?.status?.code) !== 200) return refusal(answer);
  const steps = (found?.result?.manifest ?? []).map((step) => ({
    text: [inBrackets(step.manifest_code), step.manifest_description, inBrackets(step.city_name)].filter(Boolean).join(' '),
    time: `${step.manifest_date} ${step.manifest_time}`,
  }));
  return { kind: 'done', data: { steps: latestFirst(steps) } };
}

type Booking = {
  success?: boolean;
  courier?: { history?: { status?: string; note?: string; updated_at?: string }[] | null; link?: string | null } | null;
};

/** Asks the service that booked the courier. */
export async function askBooking(id: string): Promise<Answer<Shipment>> {
  const headers = { Authorization: BITESHIP_KEY, 'Content-Type': 'application/json' };
  const answer = await getJson<Booking>(joinUrl(outside.biteship, `v1/orders/${encodeURIComponent(id)}`), { headers, done: 'any' });
  if (answer.kind !== 'done' || answer.data?.success !== true) return refusal(answer);
  const { history, link } = answer.data.courier ?? {};
  const steps = (history ?? []).map(({ status = '', note = '', updated_at = '' }) => {
    const [day, time = ''] = updated_at.split('T');
    return { text: `${status.toUpperCase()} : ${note}`, time: `${day} ${time.slice(0, 5)}`, at: updated_at };
  });
  return { kind: 'done', data: { steps: steps.sort((one, other) => (one.at < other.at ? 1 : -1)), link: link ?? undefined } };
}
