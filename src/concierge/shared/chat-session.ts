import { truncateText } from '~/core/format/truncate-text';
import { translate } from '~/core/translation/translation-service';
import type { ConciergeComment, ConciergeItem } from '~/models/concierge-item';
import { ticketOf } from './tickets';

/** A concierge item as a conversation of the AI chat. */
export interface ChatSession {
  id: number;
  title: string;
  preview: string;
  timestamp: Date;
  /** True for the user's own talk with the assistant. Other requests may belong to another user. */
  isOwn: boolean;
  /** Missing if the item has no ticket, and so takes no comments. */
  supportTicketId?: number;
}

export interface ChatMessage {
  id: number;
  role: 'user' | 'ai';
  content: string;
  /** An ISO date-time. Text blocks have none. */
  timestamp?: string;
  senderName?: string;
  /** Full addresses. */
  attachments: string[];
  /** "AiTask" for the assistant. */
  userType?: string;
}

const PREVIEW_LENGTH = 50;
const USER_TYPES = ['customer', 'Customer', 'CustomerMember'];

export function sessionOf(item: ConciergeItem): ChatSession {
  const ticket = ticketOf(item);
  const [first] = item.components ?? [];
  const block = first?.key === 'multiline_text' ? first.value[0] : undefined;
  const latest = ticket?.comments?.at(-1)?.content || plainText(block?.html ?? '');
  return {
    id: item.id,
    title: item.header_text || ticket?.subject || translate('Support Request'),
    preview: truncateText(latest, PREVIEW_LENGTH) || translate('No messages yet'),
    timestamp: new Date(ticket?.updated_at ?? item.created_at),
    isOwn: item.type === 'support.other' || item.type === 'support.billing',
    supportTicketId: ticket?.id,
  };
}

export function messageOf(comment: ConciergeComment): ChatMessage {
  return {
    id: comment.id,
    role: USER_TYPES.includes(comment.user_type) ? 'user' : 'ai',
    content: comment.content ?? '',
    timestamp: comment.created_at,
    senderName: comment.user_first_name,
    attachments: (comment.attachments ?? []).filter((file) => file.startsWith('http')),
    userType: comment.user_type,
  };
}

/** The messages of an item without a ticket: one for each group of text blocks. */
export function textBlockMessages({ components = [] }: ConciergeItem): ChatMessage[] {
  return components.flatMap((component, position): ChatMessage[] => {
    if (component.key !== 'multiline_text' || !Array.isArray(component.value)) return [];
    const content = component.value
      .map(({ html }) => plainText(html))
      .filter(Boolean)
      .join('\n\n');
    const id = component.id ?? Date.now() + position;
    return content ? [{ id, role: 'ai', content, senderName: 'VESK', attachments: [] }] : [];
  });
}

/** Each comment once, oldest first. */
export function mergeComments(...lists: (readonly ConciergeComment[])[]): ConciergeComment[] {
  const byId = new Map(lists.flat().map((comment) => [comment.id, comment]));
  return [...byId.values()].sort(
    (a, b) => Date.parse(a.created_at) - Date.parse(b.created_at) || a.id - b.id,
  );
}

/** Parses the HTML without running scripts or loading pictures. */
function plainText(html: string): string {
  const lines = html.replace(/<br\s*\/?>/gi, '\n');
  return lines && new DOMParser().parseFromString(lines, 'text/html').body.textContent.trim();
}
