import { TestBed } from '@angular/core/testing';
import { SearchInputComponent } from './search-input-component';

it('reports a text after a pause in the typing, an emptied box at once, and gives way to the page', () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(SearchInputComponent);
  const told: string[] = [];
  fixture.componentRef.setInput('delay', 300);
  fixture.componentInstance.valueChange.subscribe((text) => told.push(text));
  fixture.detectChanges();
  const box = (fixture.nativeElement as HTMLElement).querySelector('input') as HTMLInputElement;

  const type = (text: string, pause: number) => {
    box.value = text;
    box.dispatchEvent(new Event('input'));
    vi.advanceTimersByTime(pause);
    expect(box.value).toBe(text);
  };

  type('a', 200);
  type('an', 300);
  type('ana', 100);
  type('', 0);
  expect(told).toEqual(['an', '']);
  vi.advanceTimersByTime(300);
  expect(told).toHaveLength(2);

  // While the person types on, the page sets the text that it got, and then another text.
  type('oak', 300);
  type('oak s', 100);
  for (const [value, shown] of [
    ['oak', 'oak s'],
    ['elm', 'elm'],
  ] as const) {
    fixture.componentRef.setInput('value', value);
    fixture.detectChanges();
    expect(box.value).toBe(shown);
  }
  vi.advanceTimersByTime(300);
  expect(told).toEqual(['an', '', 'oak']);
  vi.useRealTimers();
});
