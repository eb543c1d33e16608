import { isolate } from '~/core/format/isolate';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { formatCents } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Invoice } from '~/models/invoice';
import { AbbrLastNamePipe } from '~/ui-kit/layout/pipes/abbr-last-name-pipe';

export const COLUMNS = ['Property', 'Pro', 'Status', 'Job', 'Job Date', 'Total Amount', 'last-column'];

const abbreviation = new AbbrLastNamePipe();
export const abbrLastName = (name: string | null | undefined): string => abbreviation.transform(name ?? '');

function getPropertyName({ items }: Invoice): string {
  const property = items.at(0)?.service_details?.address;
  return property ? `${isolate(property.address_name || property.address)}, ${property.zip}` : '';
}

export function billRow(bill: Invoice) {
  const job = bill.items.at(0)?.service_details;
  return {
    id: bill.id,
    bill,
    Property: { value: getPropertyName(bill) },
    Pro: { value: abbrLastName(bill.homekeeper_data?.name) },
    Status: { value: translate(bill.full_paid ? 'Paid' : 'Pending') },
    Job: { value: serviceTitle(job?.name ?? '') },
    'Job Date': { value: formatDateTime(job?.date, 'ddd MMM d') },
    'Total Amount': { value: formatCents(bill.amount) },
  };
}

export type BillRow = ReturnType<typeof billRow>;

/** The row for a file, with a day that spreadsheets can read. */
export const exportedRow = (bill: Invoice): BillRow => ({
  ...billRow(bill),
  'Job Date': { value: formatDateTime(bill.items.at(0)?.service_details?.date, 'yyyy-MM-dd') },
});
