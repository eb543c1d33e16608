import { TestBed } from '@angular/core/testing';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { CommunicationService } from '~/messages/communication-service';
import type { Pro } from '~/models/pro';
import { ProNotices } from './pro-notices';

it('a pro who has the message is not told again, though its answer was lost, the page reloaded, the text changed or another window open', async () => {
  const arrived: { content: { text: string }; from_member: { type: string } }[] = [];
  const sendSharedInboxMessage = vi.fn(({ message }: { message: { text: string } }) => {
    arrived.push({ content: message, from_member: { type: 'CustomerMember' } });
    return Promise.reject(new Error('No connection.'));
  });
  const getSharedInbox = () => ({ key: ['thread'], fetch: () => Promise.resolve({ rows: arrived }) });
  const kept = new Map<string, unknown>();
  const storage = {
    retrieve: (key: string) => Promise.resolve(kept.get(key) ?? null),
    save: (key: string, value: unknown) => Promise.resolve(void kept.set(key, value)),
  };
  const load = () => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: CommunicationService, useValue: { sendSharedInboxMessage, getSharedInbox } },
        { provide: VeskStorage, useValue: storage },
      ],
    });
    return TestBed.inject(ProNotices);
  };
  const pro = { id: 4, main_team_id: 9 } as Pro;

  const otherWindow = load();
  expect(await load().send('Hello', [pro])).toBe(0);
  expect(await load().send('Hello again', [pro])).toBe(1);
  expect(await otherWindow.send('Hello', [pro])).toBe(1);
  expect(sendSharedInboxMessage).toHaveBeenCalledOnce();
});
