/** What the back end pushes. */
export const SSE_EVENT_TYPES = ['concierge_chat.updated', 'notification.received'] as const;
