import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { pressAction } from './press-action';

afterEach(() => void vi.useRealTimers());

const refused = () => Promise.reject(new Error('This is taken.'));

test('a failure is told in a toast or in the line of the page, and the next press clears it', async () => {
  vi.useFakeTimers();
  const toasts = () => {
    TestBed.tick();
    return [...document.querySelectorAll('app-toasts .message')].map(({ textContent }) => textContent);
  };
  const line = signal('');
  let work: () => Promise<unknown> = refused;
  const [toast, inLine] = TestBed.runInInjectionContext(() => [
    pressAction(() => work(), 5000),
    pressAction(() => work(), line),
  ]);

  await inLine!();
  expect([line(), toasts()]).toEqual(['This is taken.', []]);
  await toast!();
  vi.advanceTimersByTime(4900);
  expect(toasts()).toEqual(['This is taken.']);
  vi.advanceTimersByTime(200);
  expect(toasts()).toEqual([]);

  await toast!();
  work = () => Promise.resolve();
  await toast!();
  await inLine!();
  expect([line(), toasts()]).toEqual(['', []]);
});
