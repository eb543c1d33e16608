import { Component, computed, input, output } from '@angular/core';
import { titleCase } from '~/core/format/title-case';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { dayInPeriod, dayLabel } from '../../calendar/calendar-dates';
import type { JobEvent } from '../../calendar/schedule-event';
import { jobTone } from '../../job-badge/job-tone';
import { JobBadgeComponent } from '../../shared/job-badge-component';
import { isOver } from '../../shared/job-status';
import { statusText } from '../status-text';

/** A job in the grid of a week or a day. A press is a `click` of the element, except on a title that offers pros. */
@Component({
  selector: 'app-job-tile',
  imports: [ImageComponent, JobBadgeComponent, TranslatePipe],
  template: `
    <div class="title">
      <vesk-image width="13" [src]="job().icon" />
      @if (isBeingAssigned()) {
        <span class="placeholder" role="status" [attr.aria-label]="'Loading...' | translate"></span>
      } @else if (offersPros()) {
        <button #button type="button" class="pros" aria-haspopup="menu" (click)="showProMenu($event, button)">
          <span class="name">{{ title() }}</span>
        </button>
      } @else {
        <span class="name" aria-hidden="true">{{ title() }}</span>
      }
    </div>
    <button type="button" class="open" [attr.aria-label]="label()">
      <span>{{ time() }}</span>
      <app-job-badge [status]="job().status" />
    </button>
  `,
  styleUrl: './job-tile-component.scss',
  host: { '[class]': 'look()', '[attr.title]': 'label()' },
})
export class JobTileComponent {
  readonly job = input.required<JobEvent>();
  /** If set, the title is a button. `proMenu` emits this button, at which the menu opens. */
  readonly offersPros = input(false);
  readonly isBeingAssigned = input(false);
  readonly proMenu = output<HTMLElement>();

  protected readonly title = computed(() => titleCase(this.job().title || this.job().serviceCategory));
  protected readonly time = computed(
    () => (this.job().isJobRequest && windowText(this.job())) || this.job().time,
  );
  protected readonly label = computed(() =>
    [this.title(), dayLabel(this.job().startDate, 'EEE MMM d'), this.time(), statusText(this.job())]
      .filter(Boolean)
      .join(', '),
  );
  protected readonly look = computed(() => {
    const { status } = this.job();
    return isOver(status) ? 'over' : jobTone(status);
  });

  protected showProMenu(event: Event, button: HTMLElement): void {
    event.stopPropagation();
    this.proMenu.emit(button);
  }
}

/** Such as "10:00am - 1:00pm", with the days if they differ. */
function windowText({ booking, startDate, endDate }: JobEvent): string {
  const ends = [
    [startDate, booking.startTimeNoEarlierThan],
    [endDate, booking.endTimeNoLaterThan],
  ] as const;
  return ends
    .map(([day, time]) => (startDate === endDate ? time : `${dayInPeriod(day)} ${time}`))
    .filter(Boolean)
    .join(' - ');
}
