import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { TimeoutError } from 'rxjs';
import { ConfirmService } from './confirm-service';
import type { Question } from './question';

const dialog = () => document.querySelector('[role=alertdialog]');
const find = (selector: string, text: string) =>
  vi.waitUntil(() =>
    [...document.querySelectorAll<HTMLElement>(`[role=alertdialog] ${selector}`)].find((element) =>
      element.textContent.includes(text),
    ),
  );
/** The button that acts, once it can be pressed. */
const findAnswer = () => find('button:not([aria-disabled])', 'Skip Job');

const SKIP: Question = { title: 'Skip Job?', confirmText: 'Skip Job' };

function ask(question: Partial<Question>) {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  return TestBed.inject(ConfirmService).confirm({ ...SKIP, ...question });
}

it('stays until the action succeeds, and shows a failure only as long as it is true', async () => {
  const answers = [
    () => Promise.reject(new TimeoutError()),
    () => Promise.reject(new Error('The job has begun.')),
    () => vi.waitUntil(() => mayFinish),
  ];
  let mayFinish = false;
  const confirmed = ask({ confirmAction: () => answers.shift()?.() });
  const button = await findAnswer();

  button.click();
  await find('[role=alert]', 'There was a timeout error.');
  button.click();
  await find('[role=alert]', 'The job has begun.');

  button.click();
  await vi.waitUntil(() => !dialog()?.querySelector('[role=alert]'));
  // While the action runs, nobody can leave it or start it again.
  (await find('button', 'Go Back')).click();
  button.click();
  document.querySelector<HTMLElement>('.app-modal-backdrop')?.click();
  expect(dialog()).not.toBeNull();
  mayFinish = true;
  await expect(confirmed).resolves.toBe(true);
  expect(dialog()).toBeNull();
});

it('does nothing when the person goes back', async () => {
  const confirmAction = vi.fn();
  const confirmed = ask({ confirmAction });
  (await find('button', 'Go Back')).click();
  await expect(confirmed).resolves.toBe(false);
  expect(confirmAction).not.toHaveBeenCalled();
});

it('if both answers lead on, ignores a press right after the question appears', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const chosen = TestBed.inject(ConfirmService).choose({ title: 'Replace the Job?', backText: 'Keep Both' });
  (await find('button', 'Keep Both')).click();
  (await find('button:not([aria-disabled])', 'Keep Both')).click();
  await expect(chosen).resolves.toBe(false);
});

it('shows only the newest question if several were asked before its code was loaded', async () => {
  const confirmAction = vi.fn();
  const answers = Promise.all([ask({ confirmAction }), TestBed.inject(ConfirmService).confirm(SKIP)]);
  (await findAnswer()).click();
  await expect(answers).resolves.toEqual([false, true]);
  expect(dialog()).toBeNull();
  expect(confirmAction).not.toHaveBeenCalled();
});

it('is shown at once, and can be answered a moment after its text is loaded', async () => {
  let tell = (_body: string) => {};
  const confirmAction = vi.fn();
  const confirmed = ask({ body: new Promise((resolve) => (tell = resolve)), confirmAction });
  const button = await vi.waitUntil(() => dialog()?.querySelector<HTMLElement>('.primary button'));
  const pressEarly = () => {
    button.click();
    document.querySelector<HTMLElement>('.app-modal-backdrop')?.click();
  };
  pressEarly();
  tell('This costs $10.');
  await find('#confirm-body', 'This costs $10.');
  pressEarly();
  expect(confirmAction).not.toHaveBeenCalled();
  (await findAnswer()).click();
  await expect(confirmed).resolves.toBe(true);
});

it('leaves only the way back where its text can not be read', async () => {
  const confirmed = ask({ body: Promise.reject(new TimeoutError()) });
  await find('#confirm-body', 'There was a timeout error.');
  const buttons = [...document.querySelectorAll<HTMLElement>('[role=alertdialog] button')];
  expect(buttons.map(({ textContent }) => textContent.trim())).toEqual(['Go Back']);
  buttons[0]?.click();
  await expect(confirmed).resolves.toBe(false);
});

it('leaves the answer about auto-schedule for the action', async () => {
  const answers: (string | null)[] = [];
  const confirmed = ask({
    reservationDateTime: 'Oct 14, 11:00 AM',
    confirmAction: () => answers.push(localStorage.getItem('keepAutomaticBookingOn')),
  });
  const button = await findAnswer();
  expect(localStorage.getItem('keepAutomaticBookingOn')).toBe('true');
  document.querySelector<HTMLElement>('[role=alertdialog] input[type=checkbox]')?.click();
  button.click();
  await confirmed;
  expect(answers).toEqual(['false']);
});
