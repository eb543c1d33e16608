import { TimeoutError } from 'rxjs';
import { page } from './page-route';

it('does not wait for the code of a page without end', async () => {
  vi.useFakeTimers();
  const opening = expect(page('my-pros', () => new Promise(() => {})).loadComponent?.()).rejects.toThrow(
    TimeoutError,
  );
  await vi.advanceTimersByTimeAsync(60_000);
  vi.useRealTimers();
  await opening;
});
