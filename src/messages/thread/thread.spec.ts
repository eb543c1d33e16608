import { ApiError } from '~/core/http/api-error';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import { MessageDraft } from './drafts';
import { Thread } from './thread';
import { bubblesOf, keyOf, merge } from './thread-entries';

function message(id: number, minute = id, more: Partial<SharedInboxMessage> = {}): SharedInboxMessage {
  return {
    id,
    type: 'text',
    sent_at: new Date(minute * 60_000).toISOString(),
    is_read: true,
    is_internal: false,
    from_member: { id: 1, type: 'Homekeeper', first_name: 'Ana', last_name: 'Lee' },
    content: { text: `Text ${id}`, files: [] },
    ...more,
  };
}

function suggestion(id: number, minute: number, status = 'waiting'): SharedInboxMessage {
  const chat_suggestion = { id, name: 'cancel_booking', status, data: {} };
  return message(id, minute, { type: 'chat_suggestion', content: { text: '', files: [], chat_suggestion } });
}

async function conversation(length: number) {
  const all: SharedInboxMessage[] = [];
  const arrive = (count: number) => {
    while (count--) all.push(message(all.length + 1));
  };
  const line = {
    read: vi.fn((page: number, size: number) => {
      const end = Math.max(0, all.length - (page - 1) * size);
      return Promise.resolve({ rows: all.slice(Math.max(0, end - size), end), total: all.length });
    }),
    send: () => {
      arrive(1);
      return Promise.resolve(message(all.length));
    },
  };
  arrive(length);
  const thread = new Thread(line, new MessageDraft());
  await thread.load();
  return { all, arrive, line, thread };
}

describe('a thread', () => {
  it('has no gap if more messages came than a refresh brings, even if one was sent meanwhile', async () => {
    const { all, arrive, thread } = await conversation(60);
    arrive(25);
    await thread.send();
    expect(await thread.refresh()).toBe(true);
    await thread.loadOlder();
    expect(thread.entries()).toEqual(all);
  });

  it('asks again for an older page that failed, and skips pages that it knows', async () => {
    const { all, arrive, line, thread } = await conversation(70);
    for (let round = 0; round < 5; round++) {
      arrive(15);
      await thread.refresh();
    }
    line.read.mockRejectedValueOnce(new Error('No connection'));
    await thread.loadOlder();
    await thread.loadOlder();
    expect(thread.entries()).toEqual(all);
    expect(thread.hasOlder()).toBe(false);
  });

  it('keeps the same list if nothing has come, and does not count a suggestion as a message', async () => {
    const { all, thread } = await conversation(3);
    const before = thread.entries();
    expect(await thread.refresh()).toBe(false);
    expect(thread.entries()).toBe(before);
    all.push(suggestion(3, 4));
    expect(await thread.refresh()).toBe(false);
    expect(thread.entries().map(keyOf)).toEqual(['1', '2', '3', 'suggestion_3']);
  });

  it('no longer shows a suggestion that is over by now', async () => {
    const { all, thread } = await conversation(1);
    all.push(suggestion(3, 4));
    await thread.refresh();
    all[1] = suggestion(3, 4, 'hidden');
    await thread.refresh();
    expect(bubblesOf(thread.entries(), 'page').map(({ key }) => key)).toEqual(['1']);
  });

  it('shows a message that was on its way when the room was opened anew', async () => {
    const { all, line, thread } = await conversation(2);
    const sending = thread.send();
    const anew = new Thread(line, thread.draft);
    await sending;
    expect(anew.entries()).toEqual([all[2]]);
  });

  it('keeps a message that was sent before the first page came', async () => {
    const { all, line } = await conversation(2);
    const page = await line.read(1, 50);
    const read = vi.fn(line.read).mockImplementationOnce(() => thread.send().then(() => page));
    const thread: Thread = new Thread({ ...line, read }, new MessageDraft());
    await thread.load();
    expect(thread.entries()).toEqual(all);
  });

  it('counts a message as sent if only its answer was lost, but does not mistake an earlier message for it', async () => {
    const { all, line, thread } = await conversation(2);
    const from_member = { ...all[0]!.from_member, type: 'CustomerMember' as const };
    const lost = new ApiError('', 0, 0, {});
    thread.draft.text.setValue('Text 3');
    line.send = () => Promise.reject(lost);
    const sending = thread.send();
    all.push(message(3, 3, { from_member }));
    await sending;
    expect(thread.entries()).toEqual(all);
    await expect(thread.send()).rejects.toBe(lost);
  });

  it('counts a message as sent if its answer was lost before the room was read', async () => {
    const { all, line } = await conversation(2);
    const thread = new Thread(line, new MessageDraft());
    thread.draft.text.setValue('Text 3');
    line.send = () => {
      all.push(message(3, 3, { from_member: { ...all[0]!.from_member, type: 'CustomerMember' } }));
      return Promise.reject(new ApiError('', 0, 0, {}));
    };
    await thread.send();
    expect(thread.entries()).toEqual([all[2]]);
  });

  it('does not send again what arrived while the connection was down', async () => {
    const { all, line, thread } = await conversation(2);
    const from_member = { ...all[0]!.from_member, type: 'CustomerMember' as const };
    thread.draft.text.setValue('Text 3');
    line.send = () => Promise.reject(new ApiError('', 0, 0, {}));
    line.read.mockRejectedValueOnce(new Error('No connection'));
    await expect(thread.send()).rejects.toThrow();
    all.push(message(3, 3, { from_member }));
    await thread.refresh();
    await thread.send();
    expect(thread.entries()).toEqual(all);
  });

  it('sends only once if the first page could not be read and then the answer is lost', async () => {
    const { all, line } = await conversation(2);
    const from_member = { ...all[0]!.from_member, type: 'CustomerMember' as const };
    const thread = new Thread(line, new MessageDraft());
    line.read.mockRejectedValueOnce(new Error('No connection'));
    await expect(thread.load()).rejects.toThrow();
    thread.draft.text.setValue('Text 3');
    line.send = () => {
      all.push(message(3, 3, { from_member }));
      return Promise.reject(new ApiError('', 0, 0, {}));
    };
    await thread.send();
    expect(thread.entries()).toEqual(all);
  });

  it('keeps the order of messages of the same instant', () => {
    const held = merge([message(2, 0), message(3, 0)], [message(1, 0)], 'before');
    expect(merge(held, [message(3, 0), message(4, 0)], 'after').map(keyOf)).toEqual(['1', '2', '3', '4']);
  });

  it.each([
    { frame: 'pane', pause: 60, hasLabel: false, endsGroup: false },
    { frame: 'pane', pause: 61, hasLabel: true, endsGroup: true },
    { frame: 'page', pause: 59, hasLabel: false, endsGroup: false },
    { frame: 'page', pause: 60, hasLabel: true, endsGroup: false },
  ] as const)(
    'in a $frame, messages $pause minutes apart have a time label: $hasLabel',
    ({ frame, pause, hasLabel, endsGroup }) => {
      expect(bubblesOf([message(1, 0), message(2, pause)], frame)).toMatchObject([
        { hasTimeLabel: true, endsGroup },
        { hasTimeLabel: hasLabel, endsGroup: true },
      ]);
    },
  );
});
