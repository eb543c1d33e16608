import { TestBed } from '@angular/core/testing';
import { LoadingStateService } from '~/core/loading/loading-state-service';
import { UtilService } from '~/core/util/util-service';
import { ButtonComponent } from './button-component';

function createButton(action: () => unknown) {
  const fixture = TestBed.createComponent(ButtonComponent);
  fixture.componentRef.setInput('action', action);
  fixture.detectChanges();
  const button = (fixture.nativeElement as HTMLElement).querySelector('button') as HTMLButtonElement;
  return { press: () => button.click(), button, fixture };
}

it('lets only one action of the application run at a time', async () => {
  let finish = () => {};
  const save = vi.fn(() => new Promise<void>((done) => (finish = done)));
  const pay = vi.fn();
  const [first, second] = [createButton(save), createButton(pay)];
  first.press();
  first.press();
  second.press();
  expect([save.mock.calls.length, pay.mock.calls.length]).toEqual([1, 0]);

  finish();
  await vi.waitUntil(() => !TestBed.inject(LoadingStateService).loading);
  second.press();
  expect(pay).toHaveBeenCalledOnce();
});

it('leaves the other buttons free while an action runs in the background', () => {
  const send = vi.fn(() => new Promise<void>(() => {}));
  const pay = vi.fn();
  const [first, second] = [createButton(send), createButton(pay)];
  first.fixture.componentRef.setInput('inBackground', true);
  first.press();
  first.press();
  second.press();
  expect([send.mock.calls.length, pay.mock.calls.length]).toEqual([1, 1]);
});

it('does not send its form while the button is disabled', () => {
  const { button, fixture } = createButton(vi.fn());
  fixture.componentRef.setInput('disabled', true);
  fixture.detectChanges();
  const form = document.body.appendChild(document.createElement('form'));
  form.append(button);
  const sent = vi.fn((event: Event) => event.preventDefault());
  form.addEventListener('submit', sent);
  button.click();
  expect(sent).not.toHaveBeenCalled();
  form.remove();
});

it('shows why an action failed, and can be pressed again', async () => {
  const showError = vi.spyOn(TestBed.inject(UtilService), 'showError');
  const { press } = createButton(() => Promise.reject(new Error('The card was declined.')));
  press();
  await vi.waitUntil(() => showError.mock.calls.length);
  expect(showError.mock.calls[0]?.[0]).toBe('The card was declined.');
  expect(TestBed.inject(LoadingStateService).loading).toBe(false);
});
