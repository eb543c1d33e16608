import { TestBed } from '@angular/core/testing';
import { posthog } from 'posthog-js';
import { environment } from '../environment/environment';
import { PosthogService } from './posthog-service';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(posthog, 'reloadFeatureFlags').mockReturnValue();
  Object.assign(environment, { posthog_enabled: true, posthog_api_key: 'key' });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  Object.assign(environment, { posthog_enabled: false, posthog_api_key: '' });
});

/** Whether the promise settles within so many ms. */
async function isSettled(promise: Promise<unknown>, ms: number): Promise<boolean> {
  let settled = false;
  void promise.then(() => (settled = true));
  await vi.advanceTimersByTimeAsync(ms);
  return settled;
}

it('waits for flags until 3 seconds after they were requested, and no longer', async () => {
  // Like a browser that blocks the service: the flags never come.
  vi.spyOn(posthog, 'init').mockReturnValue(posthog);
  const service = TestBed.inject(PosthogService);
  await service.setup();
  expect(await isSettled(service.waitForFlags(), 2000)).toBe(false);
  expect(await isSettled(service.waitForFlags(), 1000)).toBe(true);

  service.reloadFeatureFlags();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await isSettled(service.waitForFlags(), 0)).toBe(true);
});

it('tries to start again at a sign-in, after all earlier tries have failed', async () => {
  const init = vi.spyOn(posthog, 'init').mockImplementation(() => {
    throw new Error('offline');
  });
  const service = TestBed.inject(PosthogService);
  const start = service.setup();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await start).toBe(false);
  expect(init).toHaveBeenCalledTimes(6);
  expect(await service.setup()).toBe(false);

  init.mockReturnValue(posthog);
  const identify = vi.spyOn(posthog, 'identify').mockReturnValue();
  await service.identify(7, 'ann@example.com');
  expect(identify).toHaveBeenCalledWith('7', expect.objectContaining({ email: 'ann@example.com' }));
});
