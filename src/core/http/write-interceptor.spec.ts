import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { query } from '../data/query';
import { QueryClient, type QuerySource } from '../data/query-client';
import type { QueryRoot } from '../data/query-keys';
import { PanelWrites } from '../navigation/panel-writes';
import { HttpClientService } from './http-client-service';
import { provideHttp } from './http-providers';

describe('a write', () => {
  let http: HttpClientService;
  let queries: QueryClient;
  let panel: PanelWrites;
  /** What the back end holds. A read takes 10 ms, and tells what was there when it began. */
  let stored: string;

  const source = (root: QueryRoot): QuerySource<string> => ({
    key: [root],
    fetch: () => new Promise((resolve) => setTimeout(resolve, 10, stored)),
  });
  const wait = (ms = 100) => vi.advanceTimersByTimeAsync(ms);

  async function read(root: QueryRoot): Promise<string> {
    const [data] = await Promise.all([queries.fetch(source(root)), wait()]);
    return data;
  }

  function show(root: QueryRoot) {
    const shown = TestBed.runInInjectionContext(() => query(() => source(root)));
    TestBed.tick();
    return shown.data;
  }

  async function answer(call: Promise<unknown>, status = 200): Promise<void> {
    stored = 'new';
    TestBed.inject(HttpTestingController)
      .expectOne(() => true)
      .flush({}, { status, statusText: 'Answer' });
    await call.catch(() => undefined);
  }

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttp(), provideHttpClientTesting()] });
    http = TestBed.inject(HttpClientService);
    queries = TestBed.inject(QueryClient);
    panel = TestBed.inject(PanelWrites);
    stored = 'old';
  });
  afterEach(() => vi.useRealTimers());

  it.each([
    { method: 'post', path: 'api/v1/jobs', status: 200, root: 'pros', then: 'new' },
    { method: 'delete', path: 'api/v1/jobs/1', status: 404, root: 'pros', then: 'new' },
    { method: 'post', path: 'api/v1/jobs', status: 422, root: 'pros', then: 'old' },
    { method: 'post', path: 'api/v1/jobs', status: 504, root: 'pros', then: 'new' },
    { method: 'ask', path: 'api/v1/preview', status: 200, root: 'pros', then: 'old' },
    { method: 'post', path: 'https://outside.example/log', status: 200, root: 'pros', then: 'old' },
    { method: 'post', path: 'api/v1/jobs', status: 200, root: 'outside', then: 'old' },
    { method: 'post', path: 'api/v1/jobs', status: 200, root: 'demo', then: 'old' },
  ] as const)(
    'by $method to $path ($status) leaves $root $then',
    async ({ method, path, status, root, then }) => {
      await read(root);
      await answer(http[method](path, {}), status);
      expect(await read(root)).toBe(then);
    },
  );

  it('marks the answer of a read that it has overtaken as old', async () => {
    void queries.fetch(source('pros'));
    await answer(http.post('api/v1/jobs'));
    await wait();
    expect(await read('pros')).toBe('new');
  });

  it('in the panel changes the page below once the panel has closed, and no sooner', async () => {
    const shown = show('pros');
    await wait();
    panel.panelOpened();
    await answer(http.post('api/v1/jobs'));
    await wait();
    expect(shown()).toBe('old');
    panel.panelClosed();
    await wait();
    expect(shown()).toBe('new');
  });

  it('that begins as the panel closes changes the page below once its answer arrives', async () => {
    const shown = show('pros');
    panel.panelOpened();
    panel.panelClosed();
    const call = http.post('api/v1/jobs');
    await wait(3000);
    await answer(call);
    await wait();
    expect(shown()).toBe('new');
  });
});
