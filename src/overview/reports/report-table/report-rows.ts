import { translateDateNames } from '~/core/format/date-names';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { translate } from '~/core/translation/translation-service';
import type { TableCell } from '~/ui-kit/layout/table/table-cell';
import {
  type DashboardReport,
  type DashboardReportField,
  type DataRow,
  positionOfKey,
} from '../dashboard-report';
import { CREDIT_TYPES } from './credit-types';

export interface CellLinks {
  goToAddress(addressId: number): void;
  goToScheduledJob(addressId: number, jobId: number): void;
  goToPastJob(addressId: number, jobId: number): void;
}

/** `id` is the row's place, so that the table knows the row again when more are added. */
export type ReportRow = { id: number } & Record<`column-${number}`, TableCell>;

/** Two columns may have the same title, so the id makes the key. */
const keyOf = ({ id }: DashboardReportField) => `column-${id}` as const;

export function tableColumnsOf({ settings }: DashboardReport): { keys: string[]; titles: string[] } {
  const visible = settings.fields.filter((field) => field.is_field_visible);
  return {
    keys: [...visible.map(keyOf), 'last-column'],
    titles: visible.map(({ field_name }) => (field_name === 'Address' ? 'Property' : field_name)),
  };
}

/** The first `count` rows, or all. `colors` has the colours of the properties by id. */
export function buildRows(
  report: DashboardReport,
  colors: ReadonlyMap<number, string | null>,
  links: CellLinks,
  count?: number,
): ReportRow[] {
  const [addressAt, jobAt, methodAt] = [
    positionOfKey(report, 'address.id'),
    positionOfKey(report, 'jobs.id'),
    positionOfKey(report, 'jobs.payment_method'),
  ];
  const columns = report.settings.fields.flatMap((field, position) =>
    field.is_field_visible ? { field, position, key: keyOf(field) } : [],
  );

  function actionCheck(key: string, addressId: number, jobId: number): TableCell['action'] {
    if (key === 'address.address_1' && addressId) return () => links.goToAddress(addressId);
    if (key !== 'jobs.date' || !jobId) return null;
    if (report.name === 'Scheduled Jobs') return () => links.goToScheduledJob(addressId, jobId);
    return report.name === 'Completed Jobs' ? () => links.goToPastJob(addressId, jobId) : null;
  }

  function cellOf(
    row: DataRow,
    { field_key, field_name, type }: DashboardReportField,
    position: number,
  ): TableCell {
    if (field_name === 'Payment Method') return { value: parsePaymentMethod(String(row[methodAt] ?? '')) };
    const addressId = Number(row[addressAt]);
    const cell = {
      value: shown(field_key, type, row[position]),
      action: actionCheck(field_key, addressId, Number(row[jobAt])),
    };
    return field_name === 'Address' ? { ...cell, addressId, color: colors.get(addressId) } : cell;
  }

  return report.data.rows.slice(0, count).map((row, id) => ({
    ...Object.fromEntries(columns.map(({ field, position, key }) => [key, cellOf(row, field, position)])),
    id,
  }));
}

/** The value as other pages write it. */
function shown(
  key: string,
  type: DashboardReportField['type'],
  value: DataRow[number] | undefined,
): DataRow[number] | undefined {
  if (key === 'jobs.amount' && typeof value === 'number') return value.toFixed(2);
  if (typeof value !== 'string') return value;
  if (type === 'date') return translateDateNames(value);
  if (key === 'jobs.status') return translate(value);
  return key.endsWith('.service_type') ? serviceTitle(value) : value;
}

/** Turns "card visa 4242" into "Card ending in 4242". */
export function parsePaymentMethod(value: string): string {
  const digits = value.split(' ').slice(1).at(-1);
  if (value.includes('card'))
    return digits ? translate('Card ending in {digits}', { digits }) : translate('Card');
  if (value.includes('us_bank_account'))
    return digits ? translate('Bank Account ending in {digits}', { digits }) : translate('Bank Account');
  return Object.hasOwn(CREDIT_TYPES, value) ? translate(CREDIT_TYPES[value] ?? '') : '';
}
