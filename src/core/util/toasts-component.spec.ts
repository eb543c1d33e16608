import { TestBed } from '@angular/core/testing';
import { UtilService } from './util-service';

it('removes the failure of an earlier press on the same button, but no other failure', () => {
  vi.useFakeTimers({ now: 0, toFake: ['performance'] });
  const util = TestBed.inject(UtilService);
  document.body.insertAdjacentHTML('beforeend', '<button></button><input type="checkbox" />');
  const [send, save] = document.querySelectorAll<HTMLElement>('body > :is(button, input)');
  util.showError('You were signed out.');

  send?.click();
  util.showError('Not sent.');
  save?.click();
  util.showError('Not saved.');
  save?.click();
  util.showError('Saved without its note.');
  util.showWarning('The note is too long.');

  const shown = () => {
    TestBed.tick();
    return [...document.querySelectorAll('app-toasts .message')].map(({ textContent }) => textContent);
  };
  expect(shown()).toEqual([
    'You were signed out.',
    'Not sent.',
    'Saved without its note.',
    'The note is too long.',
  ]);

  // The second half of a double press does nothing.
  save?.click();
  expect(shown()).toContain('Saved without its note.');
  vi.advanceTimersByTime(500);
  // These presses work, and say nothing.
  send?.click();
  save?.click();
  expect(shown()).toEqual(['You were signed out.', 'The note is too long.']);
  vi.useRealTimers();
});
