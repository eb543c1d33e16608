import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { translate } from '~/core/translation/translation-service';
import type { GuestReservationDetail } from '~/integrations/shared/guest-reservation-detail';
import type { ConciergeItem } from '~/models/concierge-item';

/** The values in an upsell's body. A body from elsewhere may lack any of them. */
export interface UpsellRequest {
  property: number;
  reservation: number;
  requestType: string;
}

export const UPSELL_TYPES = [
  { value: 'early_checkin', viewValue: 'Early Check-In' },
  { value: 'late_checkout', viewValue: 'Late Check-Out' },
  { value: 'midstay_cleaning', viewValue: 'Midstay Cleaning' },
];

export function writeUpsellBody({ property, reservation, requestType }: UpsellRequest): string {
  const lines = [`property: ${property},`, `reservation: ${reservation},`, `requestType: ${requestType}`];
  return `${lines.map((line) => `\n${' '.repeat(12)}${line}`).join('')}\n${' '.repeat(10)}`;
}

export function readUpsell({ metadata }: Pick<ConciergeItem, 'metadata'>): Partial<UpsellRequest> {
  const body = metadata?.request_data?.body ?? '';
  const idOf = (line: RegExp) => {
    const digits = line.exec(body)?.[1];
    return digits ? Number(digits) : undefined;
  };
  return {
    property: idOf(/property:\s*(\d+)/),
    reservation: idOf(/reservation:\s*(\d+)/),
    requestType: /requestType:\s*(\w+)/.exec(body)?.[1],
  };
}

type Stay = Pick<
  GuestReservationDetail,
  'check_in_date' | 'check_in_time' | 'check_out_date' | 'check_out_time' | 'state'
>;

/** "Jun 5 3:00pm - Jun 8 11:00am", and whether the stay was cancelled. Without a time, only the day is named. */
export function reservationLabel(stay: Stay): string {
  const dates = `${momentLabel(stay.check_in_date, stay.check_in_time)} - ${momentLabel(stay.check_out_date, stay.check_out_time)}`;
  return stay.state === 'inactive' ? translate('{dates} (Cancelled)', { dates }) : dates;
}

export const unknownReservationLabel = (id: number): string => translate('Reservation #{id}', { id });

function momentLabel(date: string, time: string | null): string {
  const clock = date.includes(':') ? date : time;
  return [formatDateTime(date, 'MMM d'), clock && formatDateTime(clock, 'h:mma')].filter(Boolean).join(' ');
}
