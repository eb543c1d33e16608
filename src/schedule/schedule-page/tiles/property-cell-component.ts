import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { dayLabel } from '../../calendar/calendar-dates';
import type { ScheduleProperty } from '../../calendar/schedule-rows';

/** The head of a row: the property, and its next stay and job. */
@Component({
  selector: 'app-property-cell',
  imports: [TagComponent, TranslatePipe],
  template: `
    <div class="name">
      <vesk-tag [color]="property().color" [addressId]="property().id" />
      <button type="button" (click)="opened.emit()">
        <span>{{ property().name || property().address }}</span>
      </button>
    </div>
    @for (next of coming(); track next.label) {
      <p>
        {{ next.label | translate }}
        <span [class.today]="next.isToday">
          {{ next.date }}
          @if (next.isToday) {
            {{ '(Today)' | translate }}
          }
        </span>
      </p>
    }
  `,
  styleUrl: './property-cell-component.scss',
})
export class PropertyCellComponent {
  readonly property = input.required<ScheduleProperty>();
  readonly opened = output();

  protected readonly coming = computed(() => {
    const { nextReservationDate, nextJobDate, today } = this.property();
    return [
      { label: 'Next Check In:', day: nextReservationDate },
      { label: 'Next Job:', day: nextJobDate },
    ].flatMap(({ label, day }) => (day ? { label, date: dayLabel(day), isToday: day === today } : []));
  });
}
