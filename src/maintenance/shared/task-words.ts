import type { Identity } from '~/core/data/single-creation';
import { formatKey } from '~/core/format/format-key';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import type { IssueReport, IssueReportType, IssueStatus, IssueUrgency } from '~/models/issue-report';

/** The board's columns, in their order. */
export const STATUSES: readonly { value: IssueStatus; viewValue: string }[] = [
  { value: 'reported', viewValue: 'New' },
  { value: 'approved', viewValue: 'Approved' },
  { value: 'in_progress', viewValue: 'Doing' },
  { value: 'done', viewValue: 'Done' },
];

export const URGENCIES: readonly { value: IssueUrgency; viewValue: string; icon: string }[] = [
  { value: 'low', viewValue: 'Low', icon: 'assets/img/low_priority.svg' },
  { value: 'normal', viewValue: 'Normal', icon: 'assets/img/normal_priority.svg' },
  { value: 'high', viewValue: 'High', icon: 'assets/img/high_priority.svg' },
  { value: 'emergency', viewValue: 'Emergency', icon: 'assets/img/emergency_priority.svg' },
];

export const NO_PROPERTY = 'Please add a property to add maintenance';

/** Translated. An unknown status stays as it is. */
export function getTaskStatusLabel(status: string): string {
  const known = STATUSES.find(({ value }) => value === status);
  return known ? translate(known.viewValue) : status;
}

export const urgencyOf = (urgency: string | null | undefined) =>
  URGENCIES.find(({ value }) => value === urgency);

/** Translated. */
export function typeLabel(type: IssueReportType | null | undefined): string {
  return type ? translate(formatKey(type.name)) : '';
}

/** What identifies a task before it has an id. */
export const taskIdentity = ({
  address_id,
  title,
  description,
}: Partial<Pick<IssueReport, 'address_id' | 'title' | 'description'>>): Identity => [
  address_id,
  title,
  description,
];

/** A task without a title shows its type. */
export function taskTitle({ title, issue_report_type }: IssueReport): string {
  return title || typeLabel(issue_report_type);
}

/** How tasks name a property: by its name, or as "street, unit" if it has no name. */
export function taskPropertyName(
  property: Pick<Address, 'address_name' | 'address1' | 'address2'> | undefined,
): string {
  return property?.address_name || [property?.address1, property?.address2].filter(Boolean).join(', ');
}

/** A due date as "Mar 7": a moment by the device's clock, a plain day as it stands. */
export function dueDayText(date: string | null | undefined, pattern = 'MMM d'): string {
  return formatDateTime(date, pattern, date?.includes(':') ? 'local' : null);
}

/** "Mar 7 2:30pm": the moment as it stands, or in `zone`. */
export function momentText(moment: string | null | undefined, zone?: string): string {
  return `${formatDateTime(moment, 'MMM d', zone)} ${formatDateTime(moment, 'h:mma', zone)}`;
}

export const isImmediate = (scheduled: string | undefined): boolean =>
  scheduled?.toLowerCase() === 'immediate';

/** When the concierge does a step of an action plan. Translated. */
export function scheduleText(scheduled: string | undefined): string {
  return isImmediate(scheduled)
    ? translate('Scheduled to do immediately')
    : translate('Scheduled to do on {date}', { date: dueDayText(scheduled) });
}
