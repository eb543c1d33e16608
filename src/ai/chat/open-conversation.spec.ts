import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { ConciergeQueries } from '~/concierge/shared/concierge-queries';
import { SseService } from '~/core/events/sse-service';
import { provideHttp } from '~/core/http/http-providers';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { OpenConversation } from './open-conversation';

let backEnd: TestBackEnd;
beforeAll(async () => void (backEnd = await startBackEnd()), 60_000);
afterAll(() => backEnd.stop());

async function setUp() {
  const events = new Subject<object>();
  const connectionState = signal('connected');
  TestBed.configureTestingModule({
    providers: [provideHttp(), { provide: SseService, useValue: { connectionState, on: () => events } }],
  });
  const conversation = TestBed.inject(OpenConversation);
  const sessions = await TestBed.inject(ConciergeQueries).sessions().fetch();
  const texts = () => conversation.selectedMessages().map(({ content }) => content);
  const open = async (title: string) => {
    const id = sessions.find((session) => session.title === title)!.id;
    conversation.selectSession(id);
    TestBed.tick();
    await vi.waitFor(() => expect(texts()).not.toEqual([]), 10_000);
    return id;
  };
  const commentAdded = (concierge_item_id: number) =>
    events.next({ data: { type: 'comment_added', concierge_item_id } });
  return { conversation, connectionState, texts, open, commentAdded };
}

it('pages backwards without doubles or gaps while new comments shift the pages', async () => {
  const { conversation, texts, open } = await setUp();
  const id = await open('Getting ready for the season');
  const say = async (content: string) => {
    await conversation.addComment({ support_ticket_id: id, content, attachments: [] });
    await vi.waitFor(() => expect(texts()).toContain(content), 10_000);
  };
  expect(texts()).toHaveLength(50);

  await conversation.loadMoreMessages();
  await say('One more');
  expect(conversation.hasMoreMessages()).toBe(true);
  await conversation.loadMoreMessages();
  await say('And another');

  const turns = Array.from({ length: 60 }, (_, index) => [`Question ${index + 1}`, `Answer ${index + 1}`]);
  expect(texts().slice(0, 121)).toEqual([...turns.flat(), 'One more']);
  expect(conversation.hasMoreMessages()).toBe(false);
});

it('keeps a late page out of the conversation that was chosen meanwhile', async () => {
  const { conversation, texts, open } = await setUp();
  await open('Getting ready for the season');
  await Promise.all([conversation.loadMoreMessages(), open('Webhook for finished jobs')]);
  expect(texts()).toEqual(['Which event tells that a job is done?']);
});

it.each([
  ['skips the echo of its own comment', 'connected', 'Thanks', false],
  ['expects no echo of a refused comment', 'connected', '', true],
  ['expects no echo while events are down', 'error', 'Thanks', true],
])('%s', async (_name, state, content, isHeard) => {
  const { conversation, connectionState, open, commentAdded } = await setUp();
  connectionState.set(state);
  const id = await open('How do I share my calendar?');
  await conversation.addComment({ support_ticket_id: id, content, attachments: [] }).catch(() => undefined);

  commentAdded(id);
  expect(conversation.aiCommentReceivedAt() > 0).toBe(isHeard);
  commentAdded(id);
  expect(conversation.aiCommentReceivedAt()).toBeGreaterThan(0);
});
