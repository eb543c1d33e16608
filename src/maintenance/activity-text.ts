import { formatKey } from '~/core/format/format-key';
import { nameOf } from '~/core/format/name-of';
import type { IssueReportActivity } from '~/models/issue-report';
import { dueDayText, getTaskStatusLabel, momentText } from './shared/task-words';

/** The words for an activity, in the feed or in the export. Sentences contain placeholders such as `{name}`. */
export interface ActivityWording {
  /** Makes a text of a sentence and its values, which come from people. */
  say(sentence: string, values: Record<string, string>): string;
  /** Like `say`, but for a text that stands alone, such as a comment. */
  quote(text: string): string;
  /** This sentence and the next contain `{name}` and `{time}`. */
  archived: string;
  unarchived: string;
  propertyName(id: number): string;
  typeName(id: number): string;
  urgencyName(urgency: string): string;
  /** The whole text for a photo or link that was added or removed; undefined for any other activity. */
  deed(activity: IssueReportActivity, name: string): string | undefined;
}

export function actorName({ by_user }: IssueReportActivity): string {
  return nameOf(by_user);
}

/** What has happened, as one text. An activity without a user keeps the back end's text. */
export function getActivityDescription(activity: IssueReportActivity, wording: ActivityWording): string {
  const { activity_type, description, data } = activity;
  if (activity_type === 'comment') return wording.quote(data?.content ?? '');
  const name = actorName(activity);
  const changes = () =>
    Object.keys(data?.old_params ?? {})
      .map((key) => changeText(activity, key, wording))
      .join(', ');
  return (name && (wording.deed(activity, name) ?? changes())) || wording.quote(description ?? '');
}

const isEmpty = (value: unknown): boolean => (value ?? '') === '';

function changeText(activity: IssueReportActivity, key: string, wording: ActivityWording): string {
  const name = actorName(activity);
  const before = activity.data?.old_params?.[key];
  const after = activity.data?.new_params?.[key];
  if (key === 'archived_at') {
    const time = momentText(isEmpty(after) ? activity.created_at : String(after), 'local');
    return wording.say(isEmpty(after) ? wording.unarchived : wording.archived, { name, time });
  }

  const [field, show] = fieldOf(key, wording);
  const [from = '', to = ''] = [before, after].map((value) =>
    isEmpty(value) ? '' : show(typeof value === 'string' ? value : JSON.stringify(value)),
  );
  // A due date that was taken away reads "-".
  const values = { name, field, from, to: to || '-' };
  if (!from) return wording.say('{name} updated field {field} to {to}', values);
  if (!to && key !== 'due_date') return wording.say('{name} cleared field {field}', values);
  return wording.say('{name} updated field {field} from {from} to {to}', values);
}

function fieldOf(key: string, wording: ActivityWording): [label: string, show: (value: string) => string] {
  switch (key) {
    case 'address_id':
      return ['Address', (id) => wording.propertyName(Number(id))];
    case 'issue_report_type_id':
      return ['Type', (id) => wording.typeName(Number(id))];
    case 'urgency':
      return ['Urgency', (urgency) => wording.urgencyName(urgency)];
    case 'status':
      return ['Status', getTaskStatusLabel];
    case 'due_date':
      return ['Due Date', dueDayText];
    default:
      return [formatKey(key), (value) => value];
  }
}
