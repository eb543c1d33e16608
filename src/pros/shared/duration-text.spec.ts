/*
 * Checks the text for no duration, minutes alone, and hours with and without minutes.
 */
import { parseDurationIntoHoursAndMintes } from './duration-text';

it.each([
  [0, null],
  [45, '45 minutes'],
  [90, '1 hour 30 minutes'],
  [120, '2 hours '],
])('a duration of %i minutes reads %j', (minutes, text) => {
  expect(parseDurationIntoHoursAndMintes(minutes)).toBe(text);
});
