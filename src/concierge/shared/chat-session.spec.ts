import type { ConciergeComment, ConciergeItem, ConciergeItemComponent } from '~/models/concierge-item';
import { messageOf, sessionOf, textBlockMessages } from './chat-session';

const created_at = '2026-03-01T10:00:00Z';
const comment = (content: string, user_type = 'customer'): ConciergeComment => ({
  id: 1,
  content,
  created_at,
  user_type,
  user_first_name: 'Ada',
});
const item = (...components: ConciergeItemComponent[]): ConciergeItem => ({
  id: 7,
  type: 'support.other',
  created_at,
  header_text: null,
  metadata: {},
  components,
});
const ticket = (subject: string, ...texts: string[]): ConciergeItemComponent => ({
  value: {
    id: 8,
    subject,
    status: 'closed',
    last_update_at: created_at,
    comments: texts.map((text) => comment(text)),
  },
});
const blocks = (...texts: string[]): ConciergeItemComponent => ({
  id: 9,
  key: 'multiline_text',
  value: texts.map((html) => ({ html })),
});

it.each([
  [ticket(''), 'Support Request', 'No messages yet', 8],
  [ticket('Keys', 'First', 'x'.repeat(50)), 'Keys', 'x'.repeat(50), 8],
  [ticket('Keys', 'x'.repeat(51)), 'Keys', `${'x'.repeat(50)}...`, 8],
  [blocks('<b>Tom &amp; Ana</b>', 'Second'), 'Support Request', 'Tom & Ana', undefined],
])('makes a session of %j', (component, title, preview, supportTicketId) => {
  expect(sessionOf(item(component))).toMatchObject({ title, preview, supportTicketId });
});

it('joins text blocks into one message, but makes no message of empty ones', () => {
  const messages = textBlockMessages(item(blocks('<p>One</p>', '<img src="x">', 'Two'), blocks('<p></p>')));
  expect(messages).toMatchObject([{ role: 'ai', senderName: 'VESK', content: 'One\n\nTwo' }]);
});

it('treats group managers as the user, and leaves out files that have no address', () => {
  const attachments = ['folder/a.png', 'http://localhost/b.png'];
  expect(messageOf({ ...comment('Hi', 'CustomerMember'), attachments })).toMatchObject({
    role: 'user',
    attachments: ['http://localhost/b.png'],
  });
});
