import { DateTime } from 'luxon';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { displayLanguage, translate } from '~/core/translation/translation-service';
import type { MessageContent, MessageSubject } from '~/models/shared-inbox-message';

/** A message of a conversation, an item of a job's timeline or a note on a bill, as far as it is shown. */
export interface MessageEntry {
  /** "text", "phone_call", "chat_suggestion", or "cleaning_update" for a moment of a job. */
  type: string;
  sent_at?: string | null;
  data?: { text?: string; created_at?: string };
  from_member?: { first_name: string; last_name: string } | null;
  is_internal?: boolean;
  content?: Partial<MessageContent>;
  metadata?: MessageSubject;
  job?: { timezone_name?: string } | null;

  // Only a note on a bill has these fields.
  created_by?: string | null;
  text?: string | null;
  media_url?: string | null;
}

/** "3 hours ago" within a day of now, else "Tue Mar 4 3:05pm" on the device's clock. */
export function calculateMessageDateTime({ sent_at, data }: MessageEntry): string {
  const sent = sent_at || data?.created_at;
  const moment = DateTime.fromISO(sent ?? '');
  if (!moment.isValid) return '';
  if (Math.abs(moment.diffNow().as('hours')) < 24) return moment.toRelative({ locale: displayLanguage() });
  return `${formatDateTime(sent, 'ddd MMM d', 'local')} ${formatDateTime(sent, 'h:mma', 'local')}`;
}

/** The length of a call as it follows a text: " (2 minutes)". */
export function getCallMinutes(seconds: number | null | undefined): string {
  const n = Math.round((seconds ?? 0) / 60);
  return ` (${n === 1 ? translate('1 minute') : translate('{n} minutes', { n })})`;
}
