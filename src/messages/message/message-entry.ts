import { DateTime } from 'luxon';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { displayLanguage } from '~/core/translation/translation-service';

/** A message of a conversation or an item of a job's timeline, as far as it is shown. */
export interface MessageEntry {
  /** "text", or "cleaning_update" for a moment of a job. */
  type: string;
  sent_at?: string | null;
  data?: { text?: string; created_at?: string };
  from_member?: { first_name: string; last_name: string } | null;
  is_internal?: boolean;
  content?: { text?: string; files?: string[]; phone_status?: unknown; error_message?: string | null };
}

/** "3 hours ago" within a day of now, else "Tue Mar 4 3:05pm" on the device's clock. */
export function calculateMessageDateTime({ sent_at, data }: MessageEntry): string {
  const sent = sent_at || data?.created_at;
  const moment = DateTime.fromISO(sent ?? '');
  if (!moment.isValid) return '';
  if (Math.abs(moment.diffNow().as('hours')) < 24) return moment.toRelative({ locale: displayLanguage() });
  return `${formatDateTime(sent, 'ddd MMM d', 'local')} ${formatDateTime(sent, 'h:mma', 'local')}`;
}
