import type { ChatSession } from '~/concierge/shared/chat-session';
import { currentTime } from '~/core/format/current-time';
import { translateDateNames } from '~/core/format/date-names';
import type { SelectItem } from '~/models/select-item';

export function sessionItems(sessions: readonly ChatSession[]): SelectItem<number>[] {
  const formatSessionDate = sessionDateFormat(new Date(currentTime()));
  return sessions.map(({ id, title, timestamp }) => ({
    value: id,
    viewValue: title,
    isName: true,
    metadata: formatSessionDate(timestamp),
  }));
}

/**
 * Returns a function that writes dates: the nearer to `now`, the more exactly. Times look as on the device or in
 * `locale`, and days look as on all pages.
 */
export function sessionDateFormat(now: Date, locale?: string): (date: Date) => string {
  const midnight = (daysAgo: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysAgo);
  const time = new Intl.DateTimeFormat(locale, { hour: 'numeric', minute: '2-digit' });
  const english = (options: Intl.DateTimeFormatOptions) => new Intl.DateTimeFormat('en-US', options);
  const weekday = english({ weekday: 'long' });
  const day = english({ month: 'short', day: 'numeric' });
  const dayAndYear = english({ month: 'short', day: 'numeric', year: 'numeric' });
  return (date) => {
    if (Number.isNaN(date.getTime())) return '';
    if (date >= midnight(0)) return time.format(date).toLowerCase();
    if (date >= midnight(6)) return translateDateNames(weekday.format(date));
    return translateDateNames((date.getFullYear() === now.getFullYear() ? day : dayAndYear).format(date));
  };
}
