import { isolate } from '~/core/format/isolate';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Invoice, InvoiceItem } from '~/models/invoice';

/** The sender of a bill: the owner of the pro's business, or else the pro. */
export function senderOf({ team, homekeeper_data: pro }: Invoice) {
  const owner = team?.owner;
  return {
    name: owner?.name || pro?.name || pro?.first_name || '',
    email: owner?.email || pro?.email || '',
    phone: owner?.phone || pro?.phone || '',
  };
}

export const totalOwed = ({ amount_due }: Invoice): number => Math.max(0, amount_due);

/** "12 Elm Street, Unit 4, 92109". */
export function streetLine(place: { address: string; unit?: string | null; zip: string }): string {
  const { address, unit, zip } = place;
  return [isolate(address), unit && translate('Unit {unit}', { unit }), zip].filter(Boolean).join(', ');
}

/** "Mar 3 at 12 Elm Street, Unit 4, 92109". */
export function whenAndWhere({ service_details }: InvoiceItem, pattern = 'MMM d'): string {
  const date = formatDateTime(service_details?.date, pattern);
  const address = service_details?.address;
  return address ? translate('{date} at {address}', { date, address: streetLine(address) }) : date;
}

/** The newest job first, bills without a date last. */
export function sortBillsByJobDate(bills: readonly Invoice[]): Invoice[] {
  return bills
    .map((bill) => ({ bill, time: Date.parse(bill.items.at(0)?.service_details?.date ?? '') || 0 }))
    .sort((a, b) => b.time - a.time)
    .map(({ bill }) => bill);
}
