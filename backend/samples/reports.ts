import { reports } from '../records/report.ts';
import { addDefaultReports, addReport } from '../reports/reports.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';

/** The rental account has a report of its own, with a filter and a hidden column. */
export const sampleReports = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  addDefaultReports(store, account_id);
  const longStays = addReport(store, account_id, {
    name: 'Long Stays',
    template: 'reservations',
    filters: [{ field_key: 'guest_reservation.nights', operator: '>=', value: '4' }],
  });
  store.update(reports, account_id, longStays.id, {
    columns: longStays.columns.map((column) =>
      column.field_key === 'guest_reservation.source' ? { ...column, is_field_visible: false } : column,
    ),
  });
  return { longStays };
});
