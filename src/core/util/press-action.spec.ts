import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { pressAction } from './press-action';
import { UtilService } from './util-service';

const refused = () => Promise.reject(new Error('This is taken.'));

test('a failure is told in a toast or in the line of the page, which the next press empties', async () => {
  const showError = vi.spyOn(TestBed.inject(UtilService), 'showError');
  const line = signal('');
  let work: () => Promise<unknown> = refused;
  const [toast, inLine] = TestBed.runInInjectionContext(() => [
    pressAction(() => work(), 5000),
    pressAction(() => work(), line),
  ]);

  await toast!();
  expect(showError).toHaveBeenCalledExactlyOnceWith('This is taken.', 5000);
  await inLine!();
  expect(line()).toBe('This is taken.');
  expect(showError).toHaveBeenCalledOnce();

  work = () => Promise.resolve();
  await inLine!();
  expect(line()).toBe('');
});
