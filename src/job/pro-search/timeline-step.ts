import { DateTime } from 'luxon';
import { currentTime } from '~/core/format/current-time';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { displayLanguage, translate } from '~/core/translation/translation-service';
import type { WaterfallHistoryEntry } from '~/models/waterfall-history-entry';
import type { WaterfallNotificationHistory } from '~/models/waterfall-notification-history';

/** An entry of the search for a pro, ready to be drawn. */
export interface TimelineStep {
  entry: WaterfallHistoryEntry;
  name: string;
  /** The result of the step, with a colon before it. */
  suffix: string;
  /** How long ago it happened. */
  time: string;
  /** Whether new pros are being asked. */
  isThinking: boolean;
  showsStatus: boolean;
  canOpen: boolean;
}

export interface SearchFacts {
  isSearchingForPro: boolean;
  hasQuotes: boolean;
}

const INFORMATION = 'assets/svg/information-circle-outline.svg';
const CALENDAR = 'assets/svg/calendar-outline.svg';

const ACTION_DATES = new Map([
  ['accepted', 'accepted_at' as const],
  ['declined', 'declined_at' as const],
  ['canceled', 'canceled_at' as const],
  ['not_contacted', 'resolved_at' as const],
  ['contacted', 'contacted_at' as const],
]);

export function timelineStep(entry: WaterfallHistoryEntry, search: SearchFacts): TimelineStep {
  const { text, data } = entry;
  const isNewPros = text.includes('New Pros');
  const isWaiting = isNewPros && !data.resolved_at;
  const isThinking = search.isSearchingForPro && isWaiting && !!data.happened;
  const dateField = ACTION_DATES.get(data.type ?? '');
  const date = data.happened && !isWaiting && dateField && data[dateField];
  const now = DateTime.fromMillis(currentTime());
  return {
    entry,
    name: isNewPros ? translate(text) : text,
    suffix: [entry.descriptionText, ...outcomes(entry, isNewPros, search)]
      .map((word) => (word ? `: ${word}` : ''))
      .join(''),
    time: (date && DateTime.fromISO(date).toRelative({ base: now, locale: displayLanguage() })) || '',
    isThinking,
    showsStatus: isThinking && data.type !== 'declined',
    canOpen: !!data.happened && !isNewPros,
  };
}

function outcomes(
  { descriptionText, data: { type, happened, resolved_at } }: WaterfallHistoryEntry,
  isNewPros: boolean,
  { isSearchingForPro, hasQuotes }: SearchFacts,
): (string | false | undefined)[] {
  switch (type) {
    case 'contacted':
      return [
        (isNewPros ? !!resolved_at || !isSearchingForPro : happened) && translate('contacted'),
        // Left out if the description says when the pro is contacted.
        !descriptionText &&
          isSearchingForPro &&
          (!happened || (isNewPros && !resolved_at)) &&
          translate('contacting'),
      ];
    case 'not_contacted':
      return [translate('skipped')];
    case 'declined':
      return [isNewPros && hasQuotes ? translate('contacted') : translate('declined')];
    case 'accepted':
      return [translate('accepted')];
    case 'canceled':
      return [translate('cancelled')];
    default:
      return [];
  }
}

/** The reasons and dates that an opened entry shows. */
export function stepDetails(
  { text: name, data }: WaterfallHistoryEntry,
  history: WaterfallNotificationHistory | undefined,
): { icon: string; text: string }[] {
  const { type, cancellation_reason, not_contacted_reason } = data;
  const reasons = [
    type === 'canceled' &&
      cancellation_reason &&
      translate('{name} had to cancel because {reason}', { name, reason: cancellation_reason }),
    type === 'not_contacted' && not_contacted_reason && `${name} ${not_contacted_reason}`,
    history?.decline_reason && translate('Decline reason: {reason}', { reason: history.decline_reason }),
  ];
  const dates = [
    type === 'declined' && dated('Declined on: {date}', data.declined_at),
    type !== 'not_contacted' && type !== 'canceled' && dated('Contacted on: {date}', data.contacted_at),
    type === 'accepted' && dated('Accepted on: {date}', data.accepted_at),
    type === 'canceled' && dated('Canceled on: {date}', data.canceled_at),
  ];
  return [
    ...reasons.flatMap((text) => (text ? { icon: INFORMATION, text } : [])),
    ...dates.flatMap((text) => (text ? { icon: CALENDAR, text } : [])),
  ];
}

function dated(sentence: string, moment: string | null | undefined): string {
  if (!moment) return '';
  const date = `${formatDateTime(moment, 'ddd MMM d', 'local')} ${formatDateTime(moment, 'h:mma', 'local')}`;
  return translate(sentence, { date });
}
