import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { dayInPeriod } from '../../calendar/calendar-dates';
import type { ReservationEvent } from '../../calendar/schedule-event';

/** A guest's stay across its days or hours. The bar is open at an end where the stay goes on. */
@Component({
  selector: 'app-stay-bar',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <button
      type="button"
      [title]="stay().title"
      [attr.aria-label]="('Reservation' | translate) + ' ' + stay().title"
    >
      <span class="text">
        <vesk-image width="12" [src]="stay().icon" />
        <span class="whole">{{ days() }}</span>
        <span class="short">{{ dayInSight() }}</span>
      </span>
    </button>
  `,
  styleUrl: './stay-bar-component.scss',
  host: {
    '[class.began-before]': 'stay().period.startDate < stay().startDate',
    '[class.goes-on]': 'stay().period.endDate > stay().endDate',
  },
})
export class StayBarComponent {
  readonly stay = input.required<ReservationEvent>();

  protected readonly days = computed(() => {
    const { startDate, endDate } = this.stay().period;
    return `${dayInPeriod(startDate)} - ${dayInPeriod(endDate)}`;
  });
  protected readonly dayInSight = computed(() => dayInPeriod(this.stay().startDate));
}
