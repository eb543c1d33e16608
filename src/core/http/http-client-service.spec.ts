import { HttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { EventsService } from '../events/events-service';
import { AuthState } from '../session/auth-state';
import { api } from './api';
import { type ApiError, errorMessage, isTimeout } from './api-error';
import { HttpClientService } from './http-client-service';
import { provideHttp } from './http-providers';

describe('HttpClientService', () => {
  let http: HttpClientService;
  let backEnd: HttpTestingController;

  beforeEach(() => {
    localStorage.clear();
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttp(), provideHttpClientTesting()] });
    http = TestBed.inject(HttpClientService);
    backEnd = TestBed.inject(HttpTestingController);
  });
  afterEach(() => vi.useRealTimers());

  it.each([
    { address: 'api/v1/jobs', signed: true },
    { address: '/api/v1/jobs', signed: true },
    { address: 'https://outside.example/api/v1/jobs', signed: false },
  ])('signs $address: $signed', ({ address, signed }) => {
    TestBed.inject(AuthState).store('abc', 'Bearer');
    void http.get(address);
    const { request } = backEnd.expectOne(() => true);
    expect(request.headers.get('Authorization')).toBe(signed ? 'Bearer abc' : null);
    expect(request.headers.has('X-App-Version')).toBe(signed);
  });

  it('gives no token to an outside host whose address names no scheme', () => {
    TestBed.inject(AuthState).store('abc', 'Bearer');
    TestBed.inject(HttpClient).get('//outside.example/jobs').subscribe();
    expect(backEnd.expectOne(() => true).request.headers.has('Authorization')).toBe(false);
  });

  it('sends missing values as null', () => {
    void http.put('api/v1/jobs/1', { note: undefined, times: [1, undefined] });
    expect(backEnd.expectOne(() => true).request.body).toBe('{"note":null,"times":[1,null]}');
  });

  it('refuses the fourth identical request within a second, and no other', async () => {
    const save = (note: string) => http.post('api/v1/notes', { note });
    for (const note of ['a', 'b', 'c', 'd', 'a', 'a']) void save(note);
    await expect(save('a')).rejects.toThrow(/^Rate limit exceeded for .*api\/v1\/notes$/);
    vi.advanceTimersByTime(1000);
    void save('a');
    expect(backEnd.match(() => true)).toHaveLength(7);
  });

  it('lets a list be read again after each of many quick saves, but not over and over', async () => {
    const read = () => http.get('api/v1/notes');
    for (const note of ['a', 'b', 'c', 'd', 'e']) {
      const saved = http.post('api/v1/notes', { note });
      backEnd.expectOne({ method: 'POST' }).flush({});
      await saved;
      void read();
    }
    void read();
    void read();
    await expect(read()).rejects.toThrow(/^Rate limit exceeded/);
    expect(backEnd.match({ method: 'GET' })).toHaveLength(7);
  });

  it('gives up after the time limit of the request', async () => {
    const failures: unknown[] = [];
    http.get('api/v1/quick').catch((error) => failures.push(error));
    http.post('api/v1/slow', {}, 60_000).catch((error) => failures.push(error));
    await vi.advanceTimersByTimeAsync(20_000);
    expect(failures.map(isTimeout)).toEqual([true]);
    await vi.advanceTimersByTimeAsync(40_000);
    expect(failures.map(isTimeout)).toEqual([true, true]);
  });

  it('keeps an answer back that comes after its account has left the device', async () => {
    const state = TestBed.inject(AuthState);
    const heard = vi.fn();
    const ask = () => http.get('api/v1/me').then(heard, heard);
    state.store('abc', 'Bearer');
    void ask();
    void ask();
    state.endAccount();
    state.remove();
    const [answered, refused] = backEnd.match(() => true);
    answered?.flush({ name: 'Maya' });
    refused?.flush(null, { status: 401, statusText: 'Unauthorized' });
    await vi.advanceTimersByTimeAsync(20_000);
    expect(heard).not.toHaveBeenCalled();
  });

  it.each([NaN, 1.5, -1, 1e21])('knows without a request that no record has the id %s', async (id) => {
    const failure = { status: 404, message: 'This record does not exist any more.' };
    await expect(http.get(api`api/v1/jobs/${id}?includes=notes`)).rejects.toMatchObject(failure);
    await expect(http.delete(api`api/v1/jobs/${id}/note`)).rejects.toMatchObject(failure);
    backEnd.verify();
  });

  it.each([
    { method: 'delete', status: 404, outcome: 'fulfilled' },
    { method: 'delete', status: 422, outcome: 'rejected' },
    { method: 'put', status: 404, outcome: 'rejected' },
  ] as const)('takes a $method that is answered $status as $outcome', async ({ method, status, outcome }) => {
    const call = http[method]('api/v1/jobs/1');
    backEnd.expectOne(() => true).flush(null, { status, statusText: 'Refused' });
    expect(await Promise.allSettled([call])).toMatchObject([{ status: outcome }]);
  });

  describe('when the back end refuses', () => {
    async function failureOf(call: Promise<unknown>, body: object | null, status = 422) {
      backEnd.expectOne(() => true).flush(body, { status, statusText: 'Refused' });
      return call.then(
        () => expect.fail('The call succeeded'),
        (error: ApiError) => error,
      );
    }

    it.each([
      { body: { error: { code: 402, message: 'Card declined' } }, code: 402, message: 'Card declined' },
      { body: { message: 'Not here', link: 'x' }, code: 422, message: 'Not here' },
      { body: null, code: 422, message: 'Something went wrong. Please try again.' },
    ])('tells $message', async ({ body, code, message }) => {
      const error = await failureOf(http.get('api/v1/jobs'), body);
      expect(error).toMatchObject({ status: 422, code, err: body ?? {} });
      expect(errorMessage(error)).toBe(message);
    });

    const invalidToken = { error: { code: 401, message: 'The access token is invalid' } };
    it.each([
      { case: 'the stored token', path: 'api/v1/jobs', token: 'abc', announced: 1 },
      { case: 'no token', path: 'api/v1/jobs', token: null, announced: 0 },
      { case: 'a sign-in', path: 'api/v1/token', token: 'abc', announced: 0 },
    ])('announces an invalid token for $case: $announced', async ({ path, token, announced }) => {
      if (token) TestBed.inject(AuthState).store(token, 'Bearer');
      const handler = vi.fn();
      TestBed.inject(EventsService).subscribe('authToken:isInvalid', handler);
      await failureOf(http.post(path), invalidToken, 401);
      expect(handler).toHaveBeenCalledTimes(announced);
    });
  });
});
