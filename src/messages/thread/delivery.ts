import { ApiError, isRefusal, isTimeout } from '~/core/http/api-error';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import type { SharedInboxSendRequest } from '../send-request';
import { isSuggestion, keyOf } from './thread-entries';

export type Outgoing = SharedInboxSendRequest['message'];

interface Room {
  /**
   * The entries known so far. If undefined, the room is read before a message is sent, to tell later whether the
   * message has arrived.
   */
  held: readonly SharedInboxMessage[] | undefined;
  /** Reads the room's newest entries. */
  read: () => Promise<readonly SharedInboxMessage[]>;
  send: (message: Outgoing) => Promise<SharedInboxMessage>;
}

/** Sends each message only once: if only the answer was lost, the message is in the room, and a second try finds it. */
export class Delivery {
  /** The keys of the room's entries before a message that got no answer, but may have arrived. */
  private heldBefore: ReadonlySet<string> | null = null;

  async send(message: Outgoing, { held, read, send }: Room): Promise<SharedInboxMessage> {
    const findArrived = async (before: ReadonlySet<string>) =>
      (await read()).find((entry) => !before.has(keyOf(entry)) && says(entry, message));
    const earlier = this.heldBefore && (await findArrived(this.heldBefore));
    this.heldBefore = null;
    if (earlier) return earlier;
    const known = new Set((held ?? (await read())).map(keyOf));
    try {
      return await send(message);
    } catch (error) {
      const isInDoubt = isTimeout(error) || (error instanceof ApiError && !isRefusal(error));
      if (!isInDoubt) throw error;
      const arrived = await findArrived(known).catch(() => undefined);
      if (arrived) return arrived;
      this.heldBefore = known;
      throw error;
    }
  }
}

function says(entry: SharedInboxMessage, { text, files }: Outgoing): boolean {
  return (
    !isSuggestion(entry) &&
    entry.from_member?.type === 'CustomerMember' &&
    (entry.content.text ?? '').trim() === text.trim() &&
    (entry.content.files ?? []).join() === files.join()
  );
}
