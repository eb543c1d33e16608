import type { ChatMessage } from '~/concierge/shared/chat-session';
import { truncateText } from '~/core/format/truncate-text';
import { translate } from '~/core/translation/translation-service';
import { actionLinkOf, getActionTypeLabel } from '~/messages/shared/links/action-links';
import type { SharedLinks } from '~/messages/shared/links/shared-link';

const LONG_PAUSE = 30 * 60_000;
const PREVIEW_LENGTH = 60;
/** The note before the user's words that tells the agent that the camera is on. */
const VIDEO_NOTE = /^\[Video (mode enabled|context: .*?)\] /s;

export interface MessageRow {
  message: ChatMessage;
  hasTimeLine: boolean;
  endsGroup: boolean;
}

export function messageRows(messages: readonly ChatMessage[]): MessageRow[] {
  return messages.map((message, index) => {
    const pause = Date.parse(message.timestamp ?? '') - Date.parse(messages[index - 1]?.timestamp ?? '');
    return {
      message,
      hasTimeLine: !!message.timestamp && (index === 0 || pause > LONG_PAUSE),
      endsGroup: messages[index + 1]?.role !== message.role,
    };
  });
}

/** What the user said or typed, without voice mode's notes for the agent. */
export function ownWords(content: string): string {
  return content.replace(VIDEO_NOTE, '');
}

/** A message in one line, with labels in place of the platform's links. */
export function collapsedPreview(content: string, sharedLinks: SharedLinks): string {
  const text = ownWords(content).replace(/https?:\/\/\S+/g, (address) => {
    const kind = actionLinkOf(address);
    if (!kind) return address;
    const action = sharedLinks.get(kind.uuidPattern?.exec(address)?.[1] ?? '')?.shared_link_data.action_type;
    return translate(action ? getActionTypeLabel(action) : kind.label);
  });
  return truncateText(text, PREVIEW_LENGTH);
}
