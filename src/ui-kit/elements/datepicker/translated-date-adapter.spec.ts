import { TestBed } from '@angular/core/testing';
import { TranslatedDateAdapter } from './translated-date-adapter';

it.each([
  ['03/05/2024', 'March 5, 2024'],
  ['2024-03-05', 'March 5, 2024'],
  [new Date(2024, 2, 5, 14), 'March 5, 2024'],
  ['3/5/2024', null],
  ['', null],
  [5, null],
])('reads %s as %s', (value, text) => {
  const dates = TestBed.configureTestingModule({ providers: [TranslatedDateAdapter] }).inject(
    TranslatedDateAdapter,
  );
  const date = dates.deserialize(value);
  expect(date && dates.format(date, 'LLLL d, yyyy')).toBe(text);
});
