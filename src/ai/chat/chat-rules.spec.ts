import { TestBed } from '@angular/core/testing';
import type { ChatMessage } from '~/concierge/shared/chat-session';
import { ChatDraft } from './conversation/chat-draft';
import { localCopy, withLocalCopies } from './conversation/local-copies';
import { sessionDateFormat } from './conversation/session-items';
import { collapsedPreview, messageRows } from './messages/message-rows';

function message(id: number, role: ChatMessage['role'], content = '', seconds = id): ChatMessage {
  return { id, role, content, timestamp: new Date(seconds * 1000).toISOString(), attachments: [] };
}

it('keeps a draft for each chat, and returns a message that failed to the draft of its own chat', () => {
  const draft = TestBed.inject(ChatDraft);
  const type = (text: string) => draft.text.setValue(text);
  type('Typed early');
  draft.turnTo(1);
  const sent = draft.take();
  type('More');
  draft.turnTo(null);
  expect(draft.isEmpty()).toBe(true);
  type('A new one');
  draft.giveBack(sent);
  draft.turnTo(1);
  expect(draft.text.value).toBe('Typed early\nMore');
  draft.turnTo(null);
  expect(draft.text.value).toBe('A new one');
});

describe('a message on its way', () => {
  const earlier = [message(1, 'user', 'Yes'), message(2, 'ai', 'Sure?')];
  const ids = (messages: readonly ChatMessage[]) => messages.map(({ id }) => (id > 1000 ? 'local' : id));

  it('is confirmed only by its own copy from the server, not by the same words said earlier or by the other side', () => {
    const first = localCopy('Yes', [], earlier);
    const copies = [first, localCopy('Yes', [], [...earlier, first.message])];
    const shown = (...later: ChatMessage[]) => ids(withLocalCopies([...earlier, ...later], copies));
    expect(shown()).toEqual([1, 2, 'local', 'local']);
    expect(shown(message(3, 'ai', 'Yes'))).toEqual([1, 2, 3, 'local', 'local']);
    expect(shown(message(3, 'user', 'Yes'))).toEqual([1, 2, 3, 'local']);
    expect(shown(message(3, 'user', 'Yes'), message(4, 'user', 'Yes'))).toEqual([1, 2, 3, 4]);
  });

  it('stands last, even if the clock of the device is behind', () => {
    const fromServer = [message(1, 'ai', '', Date.now() / 1000 + 600)];
    expect(ids(withLocalCopies(fromServer, [localCopy('Hi', [], fromServer)]))).toEqual([1, 'local']);
  });
});

it('draws a time line after more than 30 minutes, and ends a group where the side changes', () => {
  const rows = messageRows([
    message(1, 'ai', '', 0),
    message(2, 'ai', '', 1800),
    message(3, 'user', '', 3601),
  ]);
  expect(rows.map(({ hasTimeLine, endsGroup }) => [hasTimeLine, endsGroup])).toEqual([
    [true, false],
    [false, true],
    [true, true],
  ]);
});

it.each([
  [`Here: ${location.origin}/shared-link/ab-1 thanks`, 'Here: Add Payment Method thanks'],
  [`${location.origin}/shared-link/ff ${location.origin}/my-pro/4`, 'Open Link View Pro'],
  ['https://elsewhere.example/my-pro/4', 'https://elsewhere.example/my-pro/4'],
  ['[Video context: A sink] What is [this]?', 'What is [this]?'],
  ['x'.repeat(60), 'x'.repeat(60)],
  ['x'.repeat(61), `${'x'.repeat(60)}...`],
])('previews %s', (content, preview) => {
  const shared_link_data = { action_type: 'ai_task_add_payment_method', expired: false, customer: null };
  expect(collapsedPreview(content, new Map([['ab-1', { shared_link_data }]]))).toBe(preview);
});

it.each([
  ['2025-03-12T00:05', '12:05 am'],
  ['2025-03-06T00:00', 'Thursday'],
  ['2025-03-05T23:59', 'Mar 5'],
  ['2024-12-31T12:00', 'Dec 31, 2024'],
])('dates a chat of %s', (date, label) => {
  const format = sessionDateFormat(new Date('2025-03-12T15:00'), 'en-US');
  expect(format(new Date(date)).replace('\u202f', ' ')).toBe(label);
});
