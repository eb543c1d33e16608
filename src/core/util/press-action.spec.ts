import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { pressAction } from './press-action';
import { UtilService } from './util-service';

const refused = () => Promise.reject(new Error('This is taken.'));

test('a failure is shown in a toast or in a line of the page, which the next press clears', async () => {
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
