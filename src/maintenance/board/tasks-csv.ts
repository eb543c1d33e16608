import { formatKey } from '~/core/format/format-key';
import type { Address } from '~/models/address';
import type { CustomerMember } from '~/models/customer-member';
import type { IssueReport, IssueReportActivity, IssueReportType } from '~/models/issue-report';
import { type ActivityWording, getActivityDescription } from '../activity-text';
import { checkedJob } from '../card/card-texts';
import { CONCIERGE_ID, peopleOf } from '../links/link-entries';
import { STATUSES, taskPropertyName } from '../shared/task-words';

// Not translated: the file is in English.
export const CSV_HEADERS = [
  'Title',
  'Description',
  'Type',
  'Property',
  'Urgency',
  'Due Date',
  'Reporter Name',
  'Member',
  'Status',
  'Order',
  'Photos',
  'Activity',
  'Jobs',
  'Items',
];

// Not translated: the file is in English.
const DEEDS = new Map([
  ['create_file', 'uploaded a file'],
  ['create_attachment', 'added an attachment'],
  ['delete_file', 'deleted a file'],
  ['delete_attachment', 'deleted an attachment'],
]);

export interface ExportNames {
  properties: ReadonlyMap<number, Pick<Address, 'address_name' | 'address1' | 'address2'>>;
  types: readonly IssueReportType[];
  users: readonly CustomerMember[];
}

/** A row for each task, in the order of the board. */
export function csvRows(tasks: readonly IssueReport[], names: ExportNames): (string | number)[][] {
  const wording = exportWording(names);
  const position = ({ status }: IssueReport) => STATUSES.findIndex(({ value }) => value === status);
  return tasks
    .toSorted((a, b) => position(a) - position(b) || (a.display_order ?? 0) - (b.display_order ?? 0))
    .map((task) => [
      task.title ?? '',
      task.description ?? '',
      formatKey(task.issue_report_type?.name ?? ''),
      wording.propertyName(task.address_id ?? NaN),
      task.urgency,
      task.due_date ?? '',
      task.reporter_name ?? '',
      peopleOf(task, names.users)
        .filter(({ checked }) => checked)
        .map(({ id, name }) => (id === CONCIERGE_ID ? 'Concierge' : name))
        .join(', '),
      task.status,
      task.display_order || '',
      task.issue_report_photos?.length ?? 0,
      (task.activities ?? []).map((activity) => activityText(activity, wording)).join('; '),
      (task.bookings ?? [])
        .map(checkedJob)
        .map(({ detail, name }) => [detail, name].filter(Boolean).join(' '))
        .join(', '),
      (task.room_objects ?? []).map(({ name }) => name).join(', '),
    ]);
}

const shortName = (name: string): string => (name.length > 20 ? `${name.slice(0, 20)}..` : name);

/** If an activity can't be put into words, the rest of the file is still exported. */
function activityText(activity: IssueReportActivity, wording: ActivityWording): string {
  try {
    return getActivityDescription(activity, wording);
  } catch {
    return '';
  }
}

function exportWording({ properties, types }: ExportNames): ActivityWording {
  // Not translated: the file is in English.
  return {
    say: (sentence, values) => sentence.replace(/\{(\w+)\}/g, (_, place: string) => values[place] ?? ''),
    quote: (text) => text,
    archived: '{name} archived the task at {time}',
    unarchived: '{name} unarchived the task at {time}',
    propertyName: (id) => shortName(taskPropertyName(properties.get(id))),
    urgencyName: (urgency) => urgency,
    typeName: (id) => types.find((type) => type.id === id)?.name ?? '',
    deed: ({ activity_type }, name) =>
      DEEDS.has(activity_type) ? `${name} ${DEEDS.get(activity_type)}` : undefined,
  };
}
