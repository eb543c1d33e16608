import type { ChatMessage } from '~/concierge/shared/chat-session';

/** The content of a message that is only files. */
export const FILES_ONLY = 'Attachment';

/** A message that is shown from the moment it is sent, until the server's own has come. */
export interface LocalCopy {
  message: ChatMessage;
  /** What the server had when it was sent: the same words in one of these are an earlier message. */
  earlierIds: ReadonlySet<number>;
}

const timeOf = ({ timestamp }: ChatMessage) => (timestamp ? Date.parse(timestamp) : 0);

export function localCopy(content: string, attachments: string[], shown: readonly ChatMessage[]): LocalCopy {
  // It is the newest, also where the device's clock is behind the server's.
  const now = Math.max(Date.now(), ...shown.map((message) => timeOf(message) + 1));
  return {
    message: { id: now, role: 'user', content, timestamp: new Date(now).toISOString(), attachments },
    earlierIds: new Set(shown.map(({ id }) => id)),
  };
}

/** The copies that the server has not returned yet. Each of its messages confirms one at most. */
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

/** Each message once, oldest first. */
export function withLocalCopies(
  fromServer: readonly ChatMessage[],
  copies: readonly LocalCopy[],
): readonly ChatMessage[] {
  const waiting = unconfirmed(copies, fromServer).map(({ message }) => message);
  return waiting.length ? [...fromServer, ...waiting].sort((a, b) => timeOf(a) - timeOf(b)) : fromServer;
}
