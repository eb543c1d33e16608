import { afterNextRender, Component, ElementRef, inject, input, output } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ChipChoiceComponent } from './chip-choice-component';
import type { TimeDay, TimeOption } from './time-days';

/** A card for each day, with its times to choose from. */
@Component({
  selector: 'app-day-times',
  imports: [CardComponent, ChipChoiceComponent, ParseDateTimePipe],
  template: `
    @for (day of days(); track day.date) {
      @let name = day.date | parseDateTime: 'dddd MMM d';
      <vesk-card>
        <h3 class="header-inline">{{ name }}</h3>
        <app-chip-choice
          [label]="name"
          [items]="day.times"
          [value]="value()"
          (chosen)="timeChosen.emit($event)"
        />
      </vesk-card>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 8px;
    }
    h3 {
      --text-size: 14px;
      margin: 0 0 10px;
    }
  `,
})
export class DayTimesComponent {
  readonly days = input.required<readonly TimeDay[]>();
  /** Until a time is chosen, the list opens at this day, or at the next day with times. */
  readonly askedDay = input<string | null>();
  readonly value = input<string | null>();
  readonly timeChosen = output<TimeOption>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      const day = this.askedDay();
      if (!day || this.value()) return;
      const index = this.days().findIndex(({ date }) => date >= day);
      element.querySelectorAll('vesk-card')[index]?.scrollIntoView({ block: 'center' });
    });
  }
}
