import { TestBed } from '@angular/core/testing';
import { PopupOverlayComponent } from './popup-overlay-component';

async function open(inputs: Record<string, unknown>) {
  const popup = TestBed.createComponent(PopupOverlayComponent);
  for (const [name, value] of Object.entries({ isOpen: true, ...inputs }))
    popup.componentRef.setInput(name, value);
  await popup.whenStable();
  const closed = vi.fn();
  popup.componentInstance.closed.subscribe(closed);
  const panel = (popup.nativeElement as HTMLElement).querySelector<HTMLElement>('.popup-panel');
  if (!panel) throw new Error('The popup is not open.');
  const touch = async (type: string, clientY = 0) => {
    panel.dispatchEvent(Object.assign(new Event(type), { touches: [{ clientY }] }));
    await popup.whenStable();
  };
  return { popup, panel, closed, touch };
}

it.each([
  { way: 'swiped down far enough', inputs: { position: 'bottom' }, to: 301, end: 'touchend', closes: 1 },
  { way: 'swiped down too little', inputs: { position: 'bottom' }, to: 300, end: 'touchend', closes: 0 },
  { way: 'interrupted on the way', inputs: { position: 'bottom' }, to: 400, end: 'touchcancel', closes: 0 },
  { way: 'a dialog', inputs: { position: 'center' }, to: 400, end: 'touchend', closes: 0 },
])('$way: asks to close $closes times and springs back', async ({ inputs, to, end, closes }) => {
  const { panel, closed, touch } = await open(inputs);
  await touch('touchstart', 200);
  await touch('touchmove', to);
  await touch(end);
  expect(closed).toHaveBeenCalledTimes(closes);
  expect(panel.style.translate).toBe('');
});

it('asks to close on a press beside the panel, unless the page forbids this, and never on a press inside', async () => {
  const { popup, panel, closed } = await open({});
  panel.click();
  expect(closed).not.toHaveBeenCalled();
  panel.parentElement?.click();
  expect(closed).toHaveBeenCalledOnce();
  popup.componentRef.setInput('closeOnBackdropClick', false);
  panel.parentElement?.click();
  expect(closed).toHaveBeenCalledOnce();
});
