import { TestBed } from '@angular/core/testing';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { CommunicationService } from '~/messages/shared/communication-service';
import type { Pro } from '~/models/pro';
import { ProNotices } from './pro-notices';

it('sends a pro each text once, even if the answer was lost, the page was reloaded or another window is open', async () => {
  const arrived: { content: { text: string }; from_member: { type: string } }[] = [];
  const sendSharedInboxMessage = vi.fn(({ message }: { message: { text: string } }) => {
    arrived.unshift({ content: message, from_member: { type: 'CustomerMember' } });
    return arrived.length === 1 ? Promise.reject(new Error('No connection.')) : Promise.resolve();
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
  expect(await load().send('Hello', [pro])).toBe(1);
  expect(await otherWindow.send('Hello', [pro])).toBe(1);
  expect(await load().send('My new number', [pro])).toBe(1);
  expect(await load().send('Hello', [pro])).toBe(1);
  expect(arrived.map(({ content }) => content.text)).toEqual(['My new number', 'Hello']);
});
