import type { ChatSession } from '~/concierge/shared/chat-session';
import { currentTime } from '~/core/format/current-time';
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

/** The nearer a date is to `now`, the finer it is told. In the device's language unless one is given. */
export function sessionDateFormat(now: Date, locale?: string): (date: Date) => string {
  const midnight = (daysAgo: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysAgo);
  const format = (options: Intl.DateTimeFormatOptions) => new Intl.DateTimeFormat(locale, options);
  const time = format({ hour: 'numeric', minute: '2-digit' });
  const weekday = format({ weekday: 'long' });
  const day = format({ month: 'short', day: 'numeric' });
  const dayAndYear = format({ month: 'short', day: 'numeric', year: 'numeric' });
  return (date) => {
    if (Number.isNaN(date.getTime())) return '';
    if (date >= midnight(0)) return time.format(date).toLowerCase();
    if (date >= midnight(6)) return weekday.format(date);
    return (date.getFullYear() === now.getFullYear() ? day : dayAndYear).format(date);
  };
}
