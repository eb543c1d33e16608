import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { dayLabel } from '../calendar/calendar-dates';
import type { ReservationEvent } from '../calendar/schedule-event';
import { CardLineComponent } from '../shared/cards/card-line-component';
import { stayTime } from './stay-time';

/** A stay of the calendar with its check-in and check-out. The component's content stands below its button. */
@Component({
  selector: 'app-stay-event-card',
  imports: [AlertComponent, CardButtonComponent, CardLineComponent, TranslatePipe],
  template: `
    <vesk-alert class="blue-background stay">
      <vesk-card-button class="no-below-stroke" (action)="open.emit()">
        <app-card-line [icon]="event().icon" [heading]="heading()">
          <span>{{ 'Check in:' | translate }} {{ checkIn() }}</span>
          <span>{{ 'Check out:' | translate }} {{ checkOut() }}</span>
        </app-card-line>
      </vesk-card-button>
      <ng-content />
    </vesk-alert>
  `,
  styleUrl: './cards.scss',
})
export class StayEventCardComponent {
  readonly event = input.required<ReservationEvent>();
  /** Already translated. */
  readonly heading = input.required<string>();
  readonly open = output();

  protected readonly checkIn = computed(() =>
    stayTime(dayLabel(this.event().period.startDate, 'ddd MMM d'), this.event().checkInTime),
  );
  protected readonly checkOut = computed(() =>
    stayTime(dayLabel(this.event().period.endDate, 'ddd MMM d'), this.event().checkOutTime),
  );
}
