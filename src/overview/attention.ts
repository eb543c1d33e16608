import { daysFromToday, distanceText } from '~/core/format/days';
import { translate } from '~/core/translation/translation-service';
import { type IssueReport, type IssueUrgency, isOpenIssue } from '~/models/issue-report';
import type { MaintenanceInstance } from '~/models/maintenance-instance';
import type { Tone } from '~/ui-kit/elements/image/picture';

export interface AttentionLine {
  /** None for upkeep. */
  issueId?: number;
  title: string;
  text: string;
  tag?: string;
  tone?: Tone;
}

const URGENCIES: IssueUrgency[] = ['emergency', 'high', 'normal', 'low'];
const TAGS: Partial<Record<IssueUrgency, Pick<AttentionLine, 'tag' | 'tone'>>> = {
  emergency: { tag: 'Emergency', tone: 'red' },
  high: { tag: 'Urgent', tone: 'red' },
};
/** Upkeep that is due later does not want a hand yet. */
const SOON_DAYS = 30;

/** The open issues of a property, the most urgent first, and the upkeep that falls due within a month. */
export function attentionOf(
  issues: readonly IssueReport[],
  maintenances: readonly MaintenanceInstance[],
): AttentionLine[] {
  const open = issues
    .filter(isOpenIssue)
    .sort((a, b) => URGENCIES.indexOf(a.urgency) - URGENCIES.indexOf(b.urgency));
  const due = maintenances.filter(({ due_date }) => daysFromToday(due_date) <= SOON_DAYS);
  return [...open.map(issueLine), ...due.map(upkeepLine)];
}

function issueLine({ id, title, type_display_name: type, urgency }: IssueReport): AttentionLine {
  return {
    issueId: id,
    title: title || type || translate('Issue'),
    text: (title && type) || '',
    ...TAGS[urgency],
  };
}

function upkeepLine({ due_date, maintenance, room_object }: MaintenanceInstance): AttentionLine {
  const days = daysFromToday(due_date);
  return {
    title: maintenance.name,
    text: [room_object?.name, distanceText(days)].filter(Boolean).join(' · '),
    ...(days < 0 && { tag: 'Overdue', tone: 'amber' }),
  };
}
