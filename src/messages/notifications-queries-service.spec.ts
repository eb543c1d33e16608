import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { query } from '~/core/data/query';
import { SseService } from '~/core/events/sse-service';
import { AuthState } from '~/core/session/auth-state';
import { NotificationsQueriesService } from './notifications-queries-service';

it('reads the screen again when notifications come, but not for each single notification', async () => {
  vi.useFakeTimers();
  const notifications = new Subject<void>();
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthState, useValue: { signedIn: () => false } },
      { provide: SseService, useValue: { on: () => notifications, connectionState: () => 'connected' } },
    ],
  });
  const fetch = vi.fn(async () => 'Searching for a pro…');
  const list = vi.fn(async () => []);
  TestBed.runInInjectionContext(() => {
    query(() => ({ key: ['jobs'], fetch }));
    query(() => ({ key: ['notification-list'], fetch: list, age: 0 }));
  });
  TestBed.inject(NotificationsQueriesService);
  TestBed.tick();
  await vi.advanceTimersByTimeAsync(1000);
  expect(fetch).toHaveBeenCalledTimes(1);

  const reads: number[] = [];
  for (let second = 0; second < 30; second++) {
    if (second % 3 === 0) notifications.next();
    await vi.advanceTimersByTimeAsync(1000);
    reads.push(fetch.mock.calls.length);
  }
  expect([reads[0], reads[10], reads[20]]).toEqual([2, 2, 3]);
  // Not read again: the reader's finger may be on a row of the list.
  expect(list).toHaveBeenCalledTimes(1);
  vi.useRealTimers();
});
