import { isMissingCode } from '../http/api-error';
import { page } from './page-route';

it('does not wait for the code of a page without end, and counts it as missing', async () => {
  vi.useFakeTimers();
  const route = page('my-pros', () => new Promise(() => {}));
  const open = () => route.loadComponent?.().catch((error: unknown) => error);
  const failure = open();
  await vi.advanceTimersByTimeAsync(60_000);
  // The next try waits for the same request.
  const nextFailure = open();
  await vi.advanceTimersByTimeAsync(1000);
  vi.useRealTimers();
  expect(isMissingCode(await failure)).toBe(true);
  expect(isMissingCode(await nextFailure)).toBe(true);
});
