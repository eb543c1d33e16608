import { TestBed } from '@angular/core/testing';
import { SearchInputComponent } from './search-input-component';

it('tells a text after a pause in the typing, and an emptied box at once', () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(SearchInputComponent);
  const told: string[] = [];
  fixture.componentRef.setInput('delay', 300);
  fixture.componentInstance.valueChange.subscribe((text) => told.push(text));
  fixture.detectChanges();
  const box = (fixture.nativeElement as HTMLElement).querySelector('input') as HTMLInputElement;

  for (const [text, pause] of [
    ['a', 200],
    ['an', 300],
    ['ana', 100],
    ['', 0],
  ] as const) {
    box.value = text;
    box.dispatchEvent(new Event('input'));
    vi.advanceTimersByTime(pause);
    expect(box.value).toBe(text);
  }
  expect(told).toEqual(['an', '']);
  vi.advanceTimersByTime(300);
  expect(told).toHaveLength(2);
  vi.useRealTimers();
});
