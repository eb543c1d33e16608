import type { SharedInboxMessage } from '~/models/shared-inbox-message';

const HOUR = 3_600_000;

/** Where a thread is shown: in the pane of the messages page, or on a page of its own. */
export type ThreadFrame = 'pane' | 'page';

export interface Bubble {
  key: string;
  entry: SharedInboxMessage;
  isOwn: boolean;
  hasTimeLabel: boolean;
  endsGroup: boolean;
}

export const isSuggestion = ({ type }: SharedInboxMessage): boolean => type === 'chat_suggestion';

const isWaiting = ({ content }: SharedInboxMessage): boolean => content.chat_suggestion?.status === 'waiting';

/** Suggestions and messages are numbered apart, so the id alone is not enough. */
export function keyOf(entry: SharedInboxMessage): string {
  return isSuggestion(entry)
    ? `suggestion_${entry.content.chat_suggestion?.id ?? entry.id}`
    : String(entry.id);
}

/**
 * Joins two lists: each entry once, the oldest first. A held entry stays as it is, unless it is a suggestion that is
 * over. If nothing is new, returns `held`. `side` is where fetched entries stand among those of the same instant.
 */
export function merge(
  held: readonly SharedInboxMessage[],
  fetched: readonly SharedInboxMessage[],
  side: 'before' | 'after',
): readonly SharedInboxMessage[] {
  const keys = new Set(held.map(keyOf));
  const added = fetched.filter((entry) => !keys.has(keyOf(entry)));
  const over = new Map(
    fetched.filter((entry) => isSuggestion(entry) && !isWaiting(entry)).map((entry) => [keyOf(entry), entry]),
  );
  const kept = held.map((entry) => (isWaiting(entry) && over.get(keyOf(entry))) || entry);
  if (!added.length && kept.every((entry, index) => entry === held[index])) return held;
  const joined = side === 'before' ? [...added, ...kept] : [...kept, ...added];
  return joined.sort((a, b) => Date.parse(a.sent_at) - Date.parse(b.sent_at));
}

/**
 * In the pane, a time label needs a pause of more than an hour, and ends a group. On the page an hour is enough, and
 * the label ends no group.
 */
export function bubblesOf(entries: readonly SharedInboxMessage[], frame: ThreadFrame): Bubble[] {
  const shown = entries.filter((entry) => !isSuggestion(entry) || isWaiting(entry));
  const labels = shown.map((entry, index) => {
    const before = shown[index - 1];
    if (isSuggestion(entry)) return false;
    if (!before) return true;
    const pause = Date.parse(entry.sent_at) - Date.parse(before.sent_at);
    return frame === 'pane' ? pause > HOUR : pause >= HOUR;
  });
  return shown.map((entry, index) => {
    const next = shown[index + 1];
    const goesOn = next && !isSuggestion(next) && next.from_member.type === entry.from_member?.type;
    return {
      key: keyOf(entry),
      entry,
      isOwn: entry.from_member?.type === 'CustomerMember',
      hasTimeLabel: !!labels[index],
      endsGroup: !goesOn || (frame === 'pane' && !!labels[index + 1]),
    };
  });
}
