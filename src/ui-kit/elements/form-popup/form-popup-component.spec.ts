import { TestBed } from '@angular/core/testing';
import { FormPopupComponent } from './form-popup-component';

const dialog = () => document.querySelector<HTMLElement>('[role=dialog]');
const box = () => vi.waitUntil(() => dialog()?.querySelector('input'));

it('starts with the present initial value each time, and stays open until the page closes it', async () => {
  const fixture = TestBed.createComponent(FormPopupComponent);
  const cancelled = vi.fn();
  const saved = vi.fn();
  fixture.componentInstance.cancelAction.subscribe(cancelled);
  const set = (inputs: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    return fixture.whenStable();
  };

  await set({ isOpen: true, initialValue: 'Ring twice', saveAction: saved });
  const first = await box();
  expect(first.value).toBe('Ring twice');
  first.value = 'Knock';
  first.dispatchEvent(new Event('input'));
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true }));
  await vi.waitUntil(() => cancelled.mock.calls.length);
  await set({ isOpen: false });

  await set({ isOpen: true, initialValue: null });
  expect((await box()).value).toBe('');
  dialog()?.querySelector<HTMLElement>('.primary button')?.click();
  await vi.waitUntil(() => saved.mock.calls.length);
  expect(saved).toHaveBeenCalledWith('');
  expect(dialog()).not.toBeNull();
  await set({ isOpen: false });
  await vi.waitUntil(() => !dialog());
  expect(cancelled).toHaveBeenCalledOnce();
});
