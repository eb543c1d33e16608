import { isMissingCode } from '../http/api-error';
import { page } from './page-route';

it('does not wait for the code of a page without end, and counts it as missing', async () => {
  vi.useFakeTimers();
  const failure = page('my-pros', () => new Promise(() => {}))
    .loadComponent?.()
    .catch((error: unknown) => error);
  await vi.advanceTimersByTimeAsync(60_000);
  vi.useRealTimers();
  expect(isMissingCode(await failure)).toBe(true);
});
