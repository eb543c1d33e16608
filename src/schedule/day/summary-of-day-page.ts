import { Component, inject } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { EventOpener } from '../calendar/event-opener';
import { JobEventCardComponent } from '../cards/job-event-card-component';
import { StayEventCardComponent } from '../cards/stay-event-card-component';
import { OpenedDay } from './opened-day';

/** Lists the jobs, arrivals, departures and requests of a day, by property. Parameters: `DaySummaryParams`. */
@Component({
  selector: 'vesk-summary-of-day',
  imports: [
    AlertComponent,
    JobEventCardComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    StayEventCardComponent,
    TextComponent,
  ],
  template: `
    <app-page canGoBack [title]="day.date | parseDateTime: 'dddd MMM d'" padding="both">
      @if (day.propertiesWithEvents(); as properties) {
        <div class="stack">
          @for (property of properties; track property.id) {
            <h2>{{ property.name }}</h2>
            @for (item of property.items; track item.kind + item.id) {
              @if (item.kind === 'reservation') {
                <app-stay-event-card
                  [event]="item"
                  [heading]="day.headingOf(item)"
                  (open)="opener.open(item)"
                />
              } @else {
                <app-job-event-card [event]="item" />
              }
            }
          } @empty {
            <vesk-alert class="text-center"><vesk-text helper="No events on this day" /></vesk-alert>
          }
        </div>
      } @else {
        <vesk-load-error [query]="day.reads" />
      }
    </app-page>
  `,
  styleUrl: '../cards/cards.scss',
})
export class SummaryOfDayComponent {
  protected readonly opener = inject(EventOpener);
  protected readonly day = new OpenedDay();
}
