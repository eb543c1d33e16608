import { TestBed } from '@angular/core/testing';
import { HttpClientService } from '../http/http-client-service';
import { AuthState } from '../session/auth-state';
import { writeCookie } from '../session/cookies';
import { UTM_COOKIE, UtmService } from './utm-service';

describe('UtmService', () => {
  const post = vi.fn().mockResolvedValue({});
  const first = '2026-01-02T03:04:05.000Z';
  const keep = (cookie: string) => writeCookie(UTM_COOKIE, cookie, new Date(Date.now() + 60_000));
  let utm: UtmService;

  beforeEach(() => {
    localStorage.clear();
    post.mockClear();
    vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-05-01T10:00:00Z') });
    TestBed.configureTestingModule({ providers: [{ provide: HttpClientService, useValue: { post } }] });
    utm = TestBed.inject(UtmService);
  });
  afterEach(() => {
    writeCookie(UTM_COOKIE, '', new Date(0));
    vi.useRealTimers();
  });

  it.each([
    ['nothing', '', { utm_source: 'mail', utm_medium: '', date_added_to_cookie: '2026-05-01T10:00:00.000Z' }],
    [
      'an earlier campaign',
      JSON.stringify({ utm_source: 'ad', utm_medium: 'web', date_added_to_cookie: first }),
      { utm_source: 'mail', utm_medium: 'web', date_added_to_cookie: first },
    ],
    [
      'a record of an earlier version',
      JSON.stringify({ source: 'ad', dateTime: first }),
      { utm_source: 'mail', date_added_to_cookie: first },
    ],
    ['an unreadable record', '{broken', { utm_source: 'mail' }],
  ])('adds new tags to %s', (_, cookie, expected) => {
    keep(cookie);
    utm.captureUtmsFromUrl('/overview?utm_source=mail&utm_medium=&propertyId=5');
    expect(utm.getUtmsForAuth()).toMatchObject({ ...expected, utm_campaign: '' });
    expect(post).not.toHaveBeenCalled();
  });

  it('reports each campaign once after the sign-in, also a campaign from before it', () => {
    utm.captureUtmsFromUrl('/a?utm_source=mail');
    TestBed.inject(AuthState).store('token', 'Bearer');
    for (const address of ['/a?utm_source=mail', '/b', '/a?utm_source=mail']) utm.captureUtmsFromUrl(address);
    expect(post).toHaveBeenCalledExactlyOnceWith('api/v1/customer/utm-trackings', {
      utm_trackings: [{ key: 'utm_source', value: 'mail' }],
      tracked_at: '2026-05-01T10:00:00.000Z',
    });
  });
});
