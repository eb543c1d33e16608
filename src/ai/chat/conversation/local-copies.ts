import type { ChatMessage } from '~/concierge/shared/chat-session';

/** The content of a message that is only files. */
export const FILES_ONLY = 'Attachment';

/** A message as the chat shows it from the moment it is sent until the server returns it. */
export interface LocalCopy {
  message: ChatMessage;
  /** The messages before the copy, which cannot be the server's version of it. */
  earlierIds: ReadonlySet<number>;
}

const timeOf = ({ timestamp }: ChatMessage) => (timestamp ? Date.parse(timestamp) : 0);

export function localCopy(content: string, attachments: string[], shown: readonly ChatMessage[]): LocalCopy {
  // Makes the copy the newest message, even if the device's clock is slow.
  const now = Math.max(Date.now(), ...shown.map((message) => timeOf(message) + 1));
  return {
    message: { id: now, role: 'user', content, timestamp: new Date(now).toISOString(), attachments },
    earlierIds: new Set(shown.map(({ id }) => id)),
  };
}

/** The copies that the server has not returned yet. Each of its messages confirms one copy at most. */
export function unconfirmed(copies: readonly LocalCopy[], fromServer: readonly ChatMessage[]): LocalCopy[] {
  const taken = new Set<ChatMessage>();
  return copies.filter(({ message, earlierIds }) => {
    const newestKnown = fromServer.findLastIndex(({ id }) => earlierIds.has(id));
    const twin = fromServer
      .slice(newestKnown + 1)
      .find((other) => other.role === 'user' && other.content === message.content && !taken.has(other));
    if (twin) taken.add(twin);
    return !twin;
  });
}

/** The server's messages and the copies that wait: each message once, the oldest first. */
export function withLocalCopies(
  fromServer: readonly ChatMessage[],
  copies: readonly LocalCopy[],
): readonly ChatMessage[] {
  const waiting = unconfirmed(copies, fromServer).map(({ message }) => message);
  return waiting.length ? [...fromServer, ...waiting].sort((a, b) => timeOf(a) - timeOf(b)) : fromServer;
}
