import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiError } from '../http/api-error';
import { pagedQuery } from './paged-query';
import { QueryClient } from './query-client';

describe('pagedQuery', () => {
  let stored: number[];
  let asked: number[];
  let failing: number | undefined;
  /** The status of the failing page. After 0 (no answer), the page is asked for again. */
  let status: number;
  const filter = signal('');

  async function settle() {
    for (let round = 0; round < 6; round++) {
      TestBed.tick();
      await vi.advanceTimersByTimeAsync(10);
    }
  }

  async function show(tellsTotal = true) {
    const list = TestBed.runInInjectionContext(() =>
      pagedQuery(() => ({
        key: ['invoices', filter()],
        perPage: 2,
        async fetch(page) {
          asked.push(page);
          const rows = stored.slice(2 * page - 2, 2 * page).map((id) => ({ id }));
          await new Promise((done) => setTimeout(done, 5));
          if (page === failing) throw new ApiError('Refused', status, status, {});
          return { rows, total: tellsTotal ? stored.length : null };
        },
      })),
    );
    await settle();
    const more = async (meanwhile?: () => void) => {
      void list.loadMore();
      meanwhile?.();
      await settle();
    };
    return { list, more, ids: () => list.data()?.map(({ id }) => id) };
  }

  beforeEach(() => {
    vi.useFakeTimers();
    stored = [1, 2, 3, 4, 5];
    asked = [];
    failing = undefined;
    status = 422;
  });
  afterEach(() => vi.useRealTimers());

  it.each([true, false])('reads each page once, up to the end (total told: %s)', async (tellsTotal) => {
    const { list, more, ids } = await show(tellsTotal);
    for (let times = 0; times < 4; times++) await more(() => void list.loadMore());
    expect(asked).toEqual([1, 2, 3]);
    expect(ids()).toEqual(stored);
    expect(list.hasMore()).toBe(false);
  });

  it('keeps its rows when a page fails, and asks for that page again', async () => {
    const { list, more, ids } = await show();
    failing = 2;
    await more();
    expect(ids()).toEqual([1, 2]);
    expect(list.moreError()).toBeInstanceOf(ApiError);
    failing = undefined;
    await more();
    expect(ids()).toEqual([1, 2, 3, 4]);
    expect(list.moreError()).toBeNull();
  });

  it('does not repeat a row that a new record has pushed into the next page', async () => {
    const { more, ids } = await show();
    stored.unshift(0);
    await more();
    expect(ids()).toEqual([1, 2, 3]);
  });

  it('reads the first pages again when a write overtakes the read of a later page', async () => {
    const { more, ids } = await show();
    await more(() => {
      stored.shift();
      TestBed.inject(QueryClient).invalidate(['invoices']);
    });
    expect(ids()).toEqual([2, 3, 4, 5]);
  });

  it('reads the first pages again when a write falls between the two tries of a later page', async () => {
    const { more, ids } = await show();
    [failing, status] = [2, 0];
    await more();
    failing = undefined;
    stored.shift();
    TestBed.inject(QueryClient).invalidate(['invoices']);
    await vi.advanceTimersByTimeAsync(1000);
    await settle();
    expect(ids()).toEqual([2, 3, 4, 5]);
  });

  it('begins anew with another filter', async () => {
    const { more, ids } = await show();
    await more();
    stored = [7, 8, 9];
    filter.set('paid');
    await settle();
    expect(ids()).toEqual([7, 8]);
  });
});
