import { EnvironmentInjector, createEnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UtmService } from '~/core/analytics/utm-service';
import { SaveQueue } from '~/core/data/save-queue';
import { EventsService } from '~/core/events/events-service';
import { ApiError, TOKEN_INVALID } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import { provideHttp } from '~/core/http/http-providers';
import { AuthState } from '~/core/session/auth-state';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { Auth } from './auth';

describe('Auth', () => {
  let backEnd: TestBackEnd;
  let auth: Auth;
  const complete = vi.fn();
  const person = {
    email: 'ana@example.com',
    password: 'a long secret',
    first_name: 'Ana',
    last_name: 'Reis',
    account_type: 'company' as const,
  };

  beforeEach(async () => {
    backEnd = await startBackEnd();
    localStorage.clear();
    complete.mockClear();
    TestBed.configureTestingModule({ providers: [provideHttp()] });
    auth = TestBed.inject(Auth);
    TestBed.inject(EventsService).subscribe('auth:complete', complete);
  });
  afterEach(() => backEnd.stop());

  it('creates an account once, although the answer got lost', async () => {
    const { fetch } = globalThis;
    vi.stubGlobal('fetch', async (address: string, init: RequestInit) => {
      const answer = await fetch(address, init);
      if (!address.endsWith('api/v1/customers')) return answer;
      vi.stubGlobal('fetch', fetch);
      throw new TypeError('Failed to fetch');
    });
    await expect(auth.signUp(person)).rejects.toThrow();
    expect(auth.isAuthenticated()).toBe(false);

    await auth.signUp(person);
    expect(auth.isAuthenticated()).toBe(true);
    expect(localStorage.getItem('accountType')).toBe('company');
    expect(complete).toHaveBeenCalledOnce();
  }, 20_000);

  it("leaves nothing behind when an e-mail is taken, even with its account's password", async () => {
    const taken = { ...person, email: 'rental@example.com', password: 'welcome home' };
    // After a refusal, the second try does not sign in either.
    await expect(auth.signUp(taken)).rejects.toThrow('Email has already been taken');
    await expect(auth.signUp(taken)).rejects.toThrow('Email has already been taken');
    expect({ ...localStorage }).not.toHaveProperty('vesk_token');
  });

  it('keeps the campaign tags of a sign-in that succeeded, and replaces no tag by an empty one', async () => {
    Object.assign(localStorage, { utm_source: 'poster', utm_medium: 'print' });
    TestBed.inject(UtmService).captureUtmsFromUrl('/login?utm_source=letter&utm_medium=');
    await expect(auth.login({ username: 'rental@example.com', password: 'guessed' })).rejects.toThrow();
    expect(localStorage.getItem('utm_source')).toBe('poster');

    await auth.login({ username: 'rental@example.com', password: 'welcome home' });
    expect({ ...localStorage }).toMatchObject({ utm_source: 'letter', utm_medium: 'print' });
  });

  it('keeps guests signed in who have properties, unless they agree to leave', async () => {
    await auth.signUp(person, { isGuest: true });
    const guest = localStorage.getItem('vesk_token');
    const home = {
      address1: '1 Elm Street',
      city: 'Austin',
      add_state: 'TX',
      zip: '78701',
      country_code: 'US',
    };
    await TestBed.inject(HttpClientService).post('api/v1/customer/addresses', home);
    const ask = vi.spyOn(TestBed.inject(ConfirmService), 'confirm').mockResolvedValue(false);

    expect(await auth.login({ username: 'rental@example.com', password: 'welcome home' })).toBeNull();
    expect(await auth.signUp({ ...person, email: 'ana.again@example.com' })).toBeNull();
    expect(ask).toHaveBeenCalledTimes(2);
    expect(localStorage.getItem('vesk_token')).toBe(guest);
  });

  it('asks who is signed in before a link brings another account', async () => {
    const linkFor = async (email: string) => {
      await auth.recoverPassword(email);
      const [mail] = await TestBed.inject(HttpClientService).get<{ text: string }[]>(
        `local/mails?to=${email}`,
      );
      return { auth_token: /\/login\/(\w+)/.exec(mail?.text ?? '')?.[1] ?? '' };
    };
    await auth.signUp(person);
    const own = localStorage.getItem('vesk_token');
    const ask = vi.spyOn(TestBed.inject(ConfirmService), 'confirm').mockResolvedValue(false);
    expect(await auth.login(await linkFor('rental@example.com'))).toBeNull();
    expect(ask.mock.lastCall?.[0].body).toBe('This link signs you in as rental@example.com.');
    expect(localStorage.getItem('vesk_token')).toBe(own);

    // Not awaited: this sign-in restarts the application and never resolves.
    const firstPage = vi.fn(() => '/overview');
    void auth.login(await linkFor(person.email), firstPage);
    await vi.waitFor(() => expect(firstPage).toHaveBeenCalledOnce(), 10_000);
    expect(localStorage.getItem('vesk_token')).not.toBe(own);
    expect(ask).toHaveBeenCalledOnce();
  }, 20_000);

  it('saves what the end of a session has held up, but nothing once another person signs in', async () => {
    const credentials = { username: 'rental@example.com', password: 'welcome home' };
    const save = vi.fn().mockRejectedValue(new ApiError(TOKEN_INVALID, 401, 401, {}));
    const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    const queue = runInInjectionContext(page, () => new SaveQueue<string>(save));
    await auth.login(credentials);
    const typeAsItEnds = (text: string) => {
      TestBed.inject(AuthState).hasEnded.set(true);
      queue.push(text);
      return queue.flush();
    };
    const isSaved = typeAsItEnds('Mine');
    page.destroy();
    await isSaved;
    save.mockResolvedValue(undefined);
    await auth.login(credentials);
    await vi.waitFor(() => expect(queue.unsaved()).toBe(false));
    expect(save).toHaveBeenCalledTimes(2);

    save.mockRejectedValue(new ApiError(TOKEN_INVALID, 401, 401, {}));
    await typeAsItEnds('Mine too');
    await auth.signUp(person, { staysOnPage: true });
    await queue.flush();
    expect([save.mock.calls.length, queue.unsaved()]).toEqual([3, false]);
  }, 20_000);

  it('counts a username recovery as sent if the answer has no body', async () => {
    vi.stubGlobal('fetch', async () => new Response(null, { status: 204 }));
    expect(await auth.recoverUsername('2125550123', '1 Elm Street', '78701')).toBeUndefined();
  });
});
