import { Component, computed } from '@angular/core';
import { translateDateNames } from '~/core/format/date-names';
import { TranslatePipe } from '~/core/translation/translate-pipe';

const RATINGS = { B: 'Best', G: 'Good', O: 'Ok' } as const;
type Rating = keyof typeof RATINGS;

/** The rating of each day as a letter, from Sunday on. */
const WEEK: [time: string, ratings: string][] = [
  ['8:00am', 'OGGGGGG'],
  ['9:30am', 'GBBBBBB'],
  ['11:00am', 'GBBBBBB'],
  ['12:30pm', 'GBBBBBB'],
  ['2:00pm', 'GBBGBBG'],
  ['3:30pm', 'GGGGBBG'],
  ['5:00pm', 'OGGGGGO'],
  ['6:30pm', 'OOGOGGO'],
  ['8:00pm', 'OOOOOOO'],
  ['9:30pm', 'OOOOOOO'],
];

/** The times of the week at which a job is most easily filled. */
@Component({
  selector: 'vesk-best-times-calendar',
  imports: [TranslatePipe],
  templateUrl: './best-times-calendar-component.html',
  styleUrl: './best-times-calendar-component.scss',
})
export class BestTimesCalendarComponent {
  protected readonly days = computed(() =>
    ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'].map(translateDateNames),
  );
  protected readonly rows = WEEK.map(([time, ratings]) => ({
    time,
    cells: Array.from(ratings, (letter) => RATINGS[letter as Rating]),
  }));
  protected readonly ratings = Object.values(RATINGS);
}
