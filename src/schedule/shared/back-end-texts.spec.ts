import { TranslationService } from '~/core/translation/translation-service';
import { bookedLines, planTitle } from './back-end-texts';

const german = {
  'Every day': 'Jeden Tag',
  'Twice a week': 'Zweimal pro Woche',
  '{day} at {time}': '{day} um {time}',
  'Booked automatically': 'Automatisch gebucht',
  'Booked by {name}': 'Gebucht von {name}',
  '{event} on {date} at {time}': '{event} am {date} um {time}',
};
const translations = new TranslationService();
beforeEach(() => {
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json(german));
});
afterEach(() => translations.preview('en'));

it.each([
  ['en', 'Every week on Tuesday at 11:00am', 'Every Week On Tuesday At 11:00am'],
  ['de', 'Every day at 11:00am', 'Jeden Tag: 11:00am'],
  [
    'de',
    'Twice a week on Monday at 9:00am and on Thursday at 2:00pm',
    'Zweimal pro Woche: Montag um 9:00am, Donnerstag um 2:00pm',
  ],
  ['de', 'At full moon on Monday at 9:00am', 'At Full Moon On Monday At 9:00am'],
  ['de', 'Every day at 9:00 AM', 'Every Day At 9:00 Am'],
])('tells a plan in "%s": %s', async (language, formatted_plan_with_weekdays_and_times, title) => {
  await translations.preview(language);
  expect(planTitle({ formatted_plan_with_weekdays_and_times })).toBe(title);
});

it.each([
  ['Booked by Ann Moss', 'Gebucht von Ann Moss am Mai 2 um 3:00pm'],
  ['Booked automatically', 'Automatisch gebucht am Mai 2 um 3:00pm'],
])('tells in German: %s', async (text, line) => {
  await translations.preview('de');
  const happened_at = `${new Date().getFullYear()}-05-02T15:00`;
  const event = { name: 'zolentra_service.booking.created' };
  expect(bookedLines([{ event, text, happened_at }])).toEqual([line]);
});
