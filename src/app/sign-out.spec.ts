import { TestBed } from '@angular/core/testing';
import { SaveQueue } from '~/core/data/save-queue';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { SignOut } from './sign-out';

it('leaves nothing of the account on the device and starts anew, whatever fails', async () => {
  const assign = vi.fn();
  vi.stubGlobal('location', { assign });
  localStorage.clear();
  const kept = { vesk_theme_mode: 'dark', wasLoggedOutDueToCacheIssue: 'true' };
  Object.assign(localStorage, kept, { vesk_token: 'a', vesk_token_type: 'Bearer', customer_email: 'a@b.c' });
  vi.spyOn(TestBed.inject(VeskStorage), 'clear').mockRejectedValue(new Error('blocked'));
  vi.spyOn(console, 'error').mockReturnValue();

  const push = { User: { removeTags: vi.fn() }, logout: vi.fn() };
  vi.stubGlobal('plugins', { OneSignal: push });

  const refused = () => Promise.reject(new Error('Refused'));
  TestBed.runInInjectionContext(() => new SaveQueue(refused)).push('What was typed');

  await TestBed.inject(SignOut).signOut();
  const hasBrowserAsked = !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  expect(hasBrowserAsked).toBe(false);
  expect(push.logout).toHaveBeenCalledOnce();
  expect({ ...localStorage }).toEqual(kept);
  expect(assign).toHaveBeenCalledWith('/overview');
});
