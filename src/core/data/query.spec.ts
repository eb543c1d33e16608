import {
  Component,
  EnvironmentInjector,
  createEnvironmentInjector,
  input,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TimeoutError } from 'rxjs';
import { ApiError } from '../http/api-error';
import { PageVisibility } from '../navigation/page-visibility';
import { type Query, type QueryBehaviour, query } from './query';
import { QueryClient, type QuerySource } from './query-client';

interface Job {
  title: string;
}

describe('query', () => {
  let client: QueryClient;
  /** What the back end was asked for, each to be answered by the test. */
  let requests: {
    id: number;
    answer: (title: string) => Promise<void>;
    fail: (reason?: Error) => Promise<void>;
  }[];

  const job = (id: number): QuerySource<Job> => ({
    key: ['jobs', id],
    fetch: () =>
      new Promise((resolve, reject) => {
        const settled = () => vi.advanceTimersByTimeAsync(0).then(() => TestBed.tick());
        requests.push({
          id,
          answer: (title) => (resolve({ title }), settled()),
          fail: (reason = new Error('Lost')) => (reject(reason), settled()),
        });
      }),
  });

  function show(source: () => QuerySource<Job> | null, behaviour?: QueryBehaviour): Query<Job> {
    const shown = TestBed.runInInjectionContext(() => query(source, behaviour));
    TestBed.tick();
    return shown;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    client = TestBed.inject(QueryClient);
    requests = [];
  });
  afterEach(() => vi.useRealTimers());

  it('follows the input of its component, which is stable once the data are shown', async () => {
    @Component({ template: '{{ job.data()?.title }}' })
    class JobPage {
      readonly id = input.required<number>();
      protected readonly job = query(() => job(this.id()));
    }
    const page = TestBed.createComponent(JobPage);
    page.componentRef.setInput('id', 1);
    page.detectChanges();
    const stable = page.whenStable();
    await requests[0]?.answer('Clean');
    await stable;
    expect(page.nativeElement.textContent).toBe('Clean');
  });

  it('shares one request and one copy among all who show the record', async () => {
    const first = show(() => job(1));
    const second = show(() => job(1));
    const promised = client.fetch(job(1));
    expect(first.pending()).toBe(true);
    expect(requests).toHaveLength(1);

    await requests[0]?.answer('Clean');
    expect(first.data()).toEqual({ title: 'Clean' });
    expect(second.data()).toBe(first.data());
    expect(await promised).toBe(first.data());
    expect(first.pending()).toBe(false);
  });

  it('never shows a late answer on another record', async () => {
    const id = signal(1);
    const shown = show(() => job(id()));
    id.set(2);
    expect(shown.data()).toBeUndefined();
    TestBed.tick();
    await requests[1]?.answer('Second');
    await requests[0]?.answer('First');
    expect(shown.data()?.title).toBe('Second');
    id.set(1);
    expect(shown.data()?.title).toBe('First');
  });

  it('keeps the last data until the next ones have come, but only if asked to', async () => {
    const id = signal(1);
    const plain = show(() => job(id()));
    const keeping = show(() => job(id()), { keepPrevious: true });
    await requests[0]?.answer('First');
    id.set(2);
    TestBed.tick();
    expect(plain.data()).toBeUndefined();
    expect(keeping.data()?.title).toBe('First');
    expect(keeping.fetching()).toBe(true);
  });

  it('reads nothing without a source, and starts when there is one', () => {
    const id = signal<number | null>(null);
    const shown = show(() => (id() === null ? null : job(1)));
    expect([shown.pending(), requests.length]).toEqual([false, 0]);
    id.set(1);
    TestBed.tick();
    expect([shown.pending(), requests.length]).toEqual([true, 1]);
  });

  it('asks again after the data have aged, not before', async () => {
    void client.fetch(job(1));
    await requests[0]?.answer('Clean');
    vi.advanceTimersByTime(29_999);
    await client.fetch(job(1));
    expect(requests).toHaveLength(1);
    vi.advanceTimersByTime(2);
    void client.fetch(job(1));
    expect(requests).toHaveLength(2);
  });

  it('tries a failed read once more, then tells the error and keeps the old data', async () => {
    const shown = show(() => job(1));
    await requests[0]?.answer('Clean');
    const done = shown.refetch();
    await requests[1]?.fail();
    expect(shown.error()).toBeNull();
    await vi.advanceTimersByTimeAsync(1000);
    await requests[2]?.fail();
    await done;
    expect(shown.error()).toEqual(new Error('Lost'));
    expect(shown.data()?.title).toBe('Clean');
  });

  it.each([new TimeoutError(), new ApiError('Not yours', 403, 403, {})])(
    'tells a timeout and a refusal at once: %s',
    async (reason) => {
      const shown = show(() => job(1));
      await requests[0]?.fail(reason);
      expect(shown.error()).toBe(reason);
    },
  );

  it('reads again when the line comes back, not when the window does', async () => {
    const shown = show(() => job(1));
    await requests[0]?.fail(new TimeoutError());
    document.dispatchEvent(new Event('visibilitychange'));
    await vi.advanceTimersByTimeAsync(1000);
    expect(requests).toHaveLength(1);
    for (const event of ['offline', 'online']) window.dispatchEvent(new Event(event));
    await vi.advanceTimersByTimeAsync(0);
    await requests[1]?.answer('Clean');
    expect(shown.data()?.title).toBe('Clean');
  });

  it('reads the data on the screen again after a write, whatever type the id has', async () => {
    const shown = show(() => job(1));
    await requests[0]?.answer('Old');
    const refreshed = client.refresh(['jobs', '1']);
    await requests[1]?.answer('New');
    await refreshed;
    expect(shown.data()?.title).toBe('New');
  });

  it('does not take an answer from before a write for the state after it', async () => {
    const promised = client.fetch(job(1));
    client.invalidate(['jobs']);
    await requests[0]?.answer('Before');
    await requests[1]?.answer('After');
    expect(await promised).toEqual({ title: 'After' });
  });

  it('polls only while polling is wanted and the page is shown', async () => {
    const isConnected = signal(false);
    const visibility = new PageVisibility();
    const page = createEnvironmentInjector(
      [{ provide: PageVisibility, useValue: visibility }],
      TestBed.inject(EnvironmentInjector),
    );
    runInInjectionContext(page, () => query(() => job(1), { every: () => (isConnected() ? null : 5000) }));
    TestBed.tick();
    await requests[0]?.answer('Clean');
    await vi.advanceTimersByTimeAsync(5000);
    expect(requests).toHaveLength(2);
    await requests[1]?.answer('Clean');

    isConnected.set(true);
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(requests).toHaveLength(2);

    isConnected.set(false);
    TestBed.tick();
    visibility.change(false);
    client.invalidate(['jobs']);
    await vi.advanceTimersByTimeAsync(10_000);
    expect(requests).toHaveLength(2);

    visibility.change(true);
    expect(requests).toHaveLength(3);
    await requests[2]?.answer('Clean');
    page.destroy();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(requests).toHaveLength(3);
  });

  it.each<[string, () => unknown]>([
    ['asks once', () => client.fetch(job(1), 0)],
    ['shows it', () => show(() => job(1))],
  ])('gives no answer from before a write to somebody who %s after it', async (_, come) => {
    const first = show(() => job(1));
    client.markAllOld();
    void come();
    await requests[0]!.answer('Old');
    await requests[1]!.answer('New');
    expect([first.data()?.title, requests.length]).toEqual(['New', 2]);
  });
});
