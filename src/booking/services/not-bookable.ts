import type { ProNotBookableReason } from '~/models/available-times';

/** The notice about a pro without free times. */
export interface NotBookable {
  header: string;
  text: string;
  /** The pro's lowest price in cents, if the property offers less. Otherwise null. */
  minimumRate: number | null;
  canRequest: boolean;
}

export function readNotBookable(reason: ProNotBookableReason): NotBookable {
  const minimumRate = minimumRateIn(reason.not_bookable_reason ?? '');
  const header = notBookableHeader(reason.text, minimumRate);
  return { header, text: reason.text ?? '', minimumRate, canRequest: reason.request_eligible };
}

export function notBookableHeader(text: string | null | undefined, minimumRate?: number | null): string {
  // Not translated: the back end's own words.
  const isFull = text?.includes('completely booked');
  if (isFull) return 'Fully Booked';
  return minimumRate ? 'Raise Rates to Book' : 'No Times Available';
}

function minimumRateIn(reason: string): number | null {
  if (!/rate is set at a minimum/.test(reason)) return null;
  const [, dollars] = /minimum of \$(\d[\d,]*(?:\.\d{1,2})?)/.exec(reason) ?? [];
  return dollars ? Math.round(Number(dollars.replaceAll(',', '')) * 100) : null;
}
