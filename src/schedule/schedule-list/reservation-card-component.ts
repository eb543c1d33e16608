import { Component, inject, input } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobCard } from '~/models/job-card';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { CardLineComponent } from '../shared/cards/card-line-component';
import { CardActions } from './card-actions';

/** The card of a guest's stay, in the list of the jobs' cards. */
@Component({
  selector: 'app-reservation-card',
  imports: [AlertComponent, CardButtonComponent, CardLineComponent, ParseDateTimePipe, TranslatePipe],
  template: `
    @let stay = card().template_data;
    <vesk-alert class="blue-background stay">
      <vesk-card-button class="no-padding" (action)="actions.goToReservation(card())">
        <app-card-line
          icon="assets/img/calendar-link.svg"
          heading="{{ stay.check_in_date | parseDateTime: 'MMM d' }} - {{
            stay.check_out_date | parseDateTime: 'MMM d'
          }} {{ 'Reservation' | translate }}"
        >
          @if (stay.status === 'inactivated_after_check_in') {
            <span>{{ '(Cancelled after Check-In)' | translate }}</span>
          }
        </app-card-line>
      </vesk-card-button>
    </vesk-alert>
  `,
  styleUrl: '../cards/cards.scss',
})
export class ReservationCardComponent {
  protected readonly actions = inject(CardActions);

  readonly card = input.required<JobCard>();
}
