import { Component } from '@angular/core';
import { BestTimesCalendarComponent } from '~/ui-kit/layout/best-times-calendar/best-times-calendar-component';
import { BookableLegendComponent } from '~/ui-kit/layout/bookable-legend/bookable-legend-component';
import { VeskDateScrollerComponent } from '~/ui-kit/layout/date-scroller/vesk-date-scroller-component';
import { VeskTimeScrollerComponent } from '~/ui-kit/layout/time-scroller/vesk-time-scroller-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './time-examples.html' with { loader: 'text' };

@Component({
  imports: [
    BestTimesCalendarComponent,
    BookableLegendComponent,
    ExampleComponent,
    ExampleGroupComponent,
    VeskDateScrollerComponent,
    VeskTimeScrollerComponent,
  ],
  templateUrl: './time-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class TimeExamples {
  protected log(range: unknown): void {
    console.log('Range changed:', range);
  }
}
