import { TestBed } from '@angular/core/testing';
import { TextComponent } from './text-component';

function render(inputs: Record<string, unknown>, listener?: () => void): HTMLElement {
  const fixture = TestBed.createComponent(TextComponent);
  if (listener) fixture.componentInstance.action.subscribe(listener);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  return fixture.nativeElement as HTMLElement;
}

it.each([
  [{ body: '<b>Casa</b> & <Verde>' }, '<b>Casa</b> & <Verde>', []],
  [{ h3: '<a href="/x">Casa</a> &amp;' }, '<a href="/x">Casa</a> &amp;', []],
  [{ body: '<i>a\nb', checkLineBreaks: true }, '<i>ab', ['br']],
  [{ body: '<i>a\nexample.com', checkLineBreaks: true, linkify: true }, '<i>aexample.com', ['br', 'a']],
])('shows %j as it was typed', (inputs, text, tags) => {
  const shown = render(inputs).firstElementChild;
  expect(shown?.textContent).toBe(text);
  expect([...(shown?.children ?? [])].map(({ localName }) => localName)).toEqual(tags);
});

it('shows markup if it is allowed, but removes what could run code', () => {
  const body =
    '<b>Note:</b> <a href="javascript:alert(1)" onclick="alert(2)">late</a><script>alert(3)</script>';
  const element = render({ body, markup: true });
  expect(element.querySelector('.body-text.body-inline b')?.textContent).toBe('Note:');
  expect(element.innerHTML).not.toMatch(/"javascript:|onclick|<script/);
});

it.each([{}, { body: 'a', header: 'b' }, { body: null }, { body: '' }])('shows nothing for %j', (inputs) => {
  expect(render(inputs).textContent).toBe('');
});

it('is a button if somebody listens, and reports a double tap once', () => {
  vi.useFakeTimers();
  const listener = vi.fn();
  const button = render({ actionBody: 'Edit' }, listener).querySelector('button');
  for (const pause of [200, 400, 0]) {
    button?.click();
    vi.advanceTimersByTime(pause);
  }
  expect(listener).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});
