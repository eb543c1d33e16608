import { DateTime } from 'luxon';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { translate } from '~/core/translation/translation-service';
import type { WaterfallHistoryEntry } from '~/models/waterfall-history-entry';

const ANNOUNCEMENT =
  /starting to notify pros|all pros on your priority|we are starting to contact|no pros found/i;
const NEW_PROS = /^(Searching via Vesk Find New Pro|Contacting new pros)$/;

/**
 * The steps of the search for a pro as they are shown. Each is named after its pro, a decline is noted on the pro's
 * earlier steps, and a coming step says when it will happen, in the time zone `zone`.
 */
export function getFilteredWaterfallHistory(
  entries: readonly WaterfallHistoryEntry[] | null | undefined,
  zone?: string,
): WaterfallHistoryEntry[] {
  return withDeclinesMerged(entries ?? [])
    .filter(({ text }) => !ANNOUNCEMENT.test(text))
    .map((entry) => {
      const { text, data } = entry;
      const reason = data.declined_reason ?? (text.includes('declined') ? text : undefined);
      return {
        ...entry,
        text: NEW_PROS.test(text) ? 'New Pros' : text.replace(/ declined.*$| (contacted|accepted)$/s, ''),
        descriptionText: data.happened ? undefined : nextContactText(data.hours_until_next_contact, zone),
        data: { ...data, declined_reason: reason },
      };
    });
}

const isDecline = ({ data }: WaterfallHistoryEntry) => data.type === 'declined';

function withDeclinesMerged(entries: readonly WaterfallHistoryEntry[]): WaterfallHistoryEntry[] {
  return entries.flatMap((entry) => {
    if (isDecline(entry)) {
      const isNoted = entries.some((step) => isAnswer(entry, step));
      return isNoted && entry.text.includes('declined') ? [] : [entry];
    }
    const decline = entries.find((other) => isAnswer(other, entry));
    if (!decline) return [entry];
    const declined = {
      type: 'declined',
      declined_show_at: decline.data.show_at,
      declined_reason: decline.text,
    };
    return [{ ...entry, data: { ...entry.data, ...declined } }];
  });
}

/** Whether a pro's decline answers this step. If the pro was asked again later, the new step is not answered yet. */
function isAnswer(decline: WaterfallHistoryEntry, step: WaterfallHistoryEntry): boolean {
  const pro = step.data.homekeeper_id;
  if (!isDecline(decline) || isDecline(step) || !pro || decline.data.homekeeper_id !== pro) return false;
  return !(Date.parse(step.data.show_at ?? '') > Date.parse(decline.data.show_at ?? ''));
}

function nextContactText(inHours: number | null | undefined, zone?: string): string | undefined {
  if (inHours === null || inHours === undefined) return undefined;
  if (inHours >= 24) {
    const moment = DateTime.now().plus({ hours: inHours }).toISO();
    const date = formatDateTime(moment, 'ddd MMM d', zone);
    return translate('contacting on {date} {time}', { date, time: formatDateTime(moment, 'h:mma', zone) });
  }
  const total = Math.round(inHours * 60);
  if (total <= 0) return translate('contacting');
  const [hours, minutes] = [Math.floor(total / 60), total % 60];
  const parts = [
    hours && (hours === 1 ? translate('1 hour') : translate('{n} hours', { n: hours })),
    minutes && (minutes === 1 ? translate('1 minute') : translate('{n} minutes', { n: minutes })),
  ];
  return translate('contacting in {time}', { time: parts.filter(Boolean).join(' ') });
}
