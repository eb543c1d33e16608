import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { MessageInputComponent } from './message-input-component';

/** A box that holds "Hello". Each sending lasts until the test ends it. */
async function setUp() {
  const sends: { resolve: (value?: unknown) => void; reject: () => void }[] = [];
  const control = new FormControl('Hello');
  const fixture = TestBed.createComponent(MessageInputComponent);
  fixture.componentRef.setInput('form', control);
  fixture.componentRef.setInput('showLoadingOverlay', false);
  fixture.componentRef.setInput(
    'rightIconAction',
    () => new Promise((resolve, reject) => sends.push({ resolve, reject })),
  );
  await fixture.whenStable();
  const box = (fixture.nativeElement as HTMLElement).querySelector('textarea')!;
  return {
    fixture,
    control,
    sends,
    box,
    /** Tells whether the key also breaks the line. */
    enter: (more?: KeyboardEventInit) =>
      box.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', cancelable: true, ...more })),
    settle: () => new Promise((resolve) => setTimeout(resolve)).then(() => fixture.whenStable()),
  };
}

it('sends once, and keeps what was typed meanwhile', async () => {
  const { control, sends, box, enter, settle } = await setUp();
  expect(enter({ shiftKey: true })).toBe(true);
  enter({ isComposing: true });
  expect(sends).toHaveLength(0);

  enter();
  box.value += ' and more';
  box.dispatchEvent(new Event('input'));
  expect(enter()).toBe(false);
  expect(sends).toHaveLength(1);
  sends[0]?.resolve();
  await settle();
  expect([control.value, box.value]).toEqual(['and more', 'and more']);
});

it('ignores the second of two quick presses on "Send", if "Speak" stands there by then', async () => {
  const { fixture, sends, settle } = await setUp();
  fixture.componentRef.setInput('speakMode', true);
  await settle();
  let speaks = 0;
  fixture.componentInstance.speakClick.subscribe(() => speaks++);
  const button = () => (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.send')!;
  button().click();
  sends[0]?.resolve();
  await settle();
  expect(button().textContent).toContain('Speak');
  button().click();
  expect(speaks).toBe(0);
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  button().click();
  expect(speaks).toBe(1);
});

it('keeps the text of a send that fails', async () => {
  const { control, sends, enter, settle } = await setUp();
  enter();
  sends[0]?.reject();
  await settle();
  expect(control.value).toBe('Hello');
  enter();
  expect(sends).toHaveLength(2);
});

it("leaves another conversation's draft alone", async () => {
  const { fixture, control, sends, box, enter, settle } = await setUp();
  enter();
  fixture.componentRef.setInput('form', new FormControl('Hello Ann'));
  await settle();
  sends[0]?.resolve();
  await settle();
  expect([control.value, box.value]).toEqual(['', 'Hello Ann']);
});

it('keeps what was written into the draft after the box had gone', async () => {
  const { fixture, control, sends, enter } = await setUp();
  enter();
  fixture.destroy();
  control.setValue('Hello and more');
  sends[0]?.resolve();
  await vi.waitFor(() => expect(control.value).toBe('and more'));
});

it('takes the focus, unless the person has gone to another field meanwhile', async () => {
  const { fixture, box, settle } = await setUp();
  const search = document.createElement('input');
  document.body.append(fixture.nativeElement as HTMLElement, search);
  fixture.componentInstance.focusInput();
  await settle();
  expect(document.activeElement).toBe(box);
  box.blur();
  fixture.componentInstance.focusInput();
  search.focus();
  await settle();
  expect(document.activeElement).toBe(search);
  search.remove();
});
