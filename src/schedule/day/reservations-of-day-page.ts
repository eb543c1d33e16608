import { Component, computed, inject } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { EventOpener } from '../calendar/event-opener';
import { StayEventCardComponent } from '../cards/stay-event-card-component';
import { SourceDataComponent } from '../shared/cards/source-data-component';
import { OpenedDay } from './opened-day';

/** The arrivals and departures of a day, by property. Parameters: `DaySummaryParams`. */
@Component({
  selector: 'vesk-reservations-of-day',
  imports: [
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    SourceDataComponent,
    StayEventCardComponent,
    TranslatePipe,
  ],
  template: `
    <app-page
      canGoBack
      [title]="('Reservations' | translate) + ' - ' + (day.date | parseDateTime: 'ddd MMM d')"
      padding="both"
    >
      @if (properties(); as properties) {
        <div class="stack">
          @for (property of properties; track property.id) {
            <h2>{{ property.name }}</h2>
            @for (stay of property.stays; track stay.id) {
              <app-stay-event-card [event]="stay" [heading]="day.headingOf(stay)" (open)="opener.open(stay)">
                <app-source-data [data]="stay.object.source_data" />
              </app-stay-event-card>
            }
          }
        </div>
      } @else {
        <vesk-load-error [query]="day.reads" />
      }
    </app-page>
  `,
  styleUrl: '../cards/cards.scss',
  styles: `
    app-source-data {
      padding: 0 0 6px 48px;
    }
  `,
})
export class ReservationsOfDayComponent {
  protected readonly opener = inject(EventOpener);
  protected readonly day = new OpenedDay();

  protected readonly properties = computed(() =>
    this.day
      .propertiesWithEvents()
      ?.map(({ id, name, items }) => ({
        id,
        name,
        stays: items.filter((item) => item.kind === 'reservation'),
      }))
      .filter(({ stays }) => stays.length),
  );
}
