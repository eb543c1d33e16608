import { TestBed } from '@angular/core/testing';
import { provideHttp } from '~/core/http/http-providers';
import { PageParams } from '~/core/navigation/page-params';
import { startBackEnd, type TestBackEnd } from '../../../test-back-end';
import { BookJobChoices } from './book-job-choices';

describe('the choices of a booking', () => {
  let backEnd: TestBackEnd;
  beforeAll(async () => (backEnd = await startBackEnd('home@example.com')));
  afterAll(() => backEnd.stop());

  it('name nobody in place of the pro who was asked for while the list of pros does not come', async () => {
    const { fetch } = globalThis;
    let isOffline = true;
    vi.stubGlobal('fetch', (target: string, init: RequestInit) =>
      isOffline && target.includes('calendar/filters')
        ? Promise.reject(new TypeError())
        : fetch(target, init),
    );
    const params = new PageParams({ hkId: 12345, filterByPro: true });
    TestBed.configureTestingModule({ providers: [provideHttp(), { provide: PageParams, useValue: params }] });
    const choices = TestBed.runInInjectionContext(() => new BookJobChoices());
    const settle = (isSettled: () => unknown) => vi.waitUntil(() => (TestBed.tick(), isSettled()));

    await settle(() => choices.lacksPro());
    expect(choices.pro()).toBeUndefined();

    isOffline = false;
    await choices.filters.refetch();
    await settle(() => choices.pro());
    expect(choices.lacksPro()).toBe(false);
  });
});
