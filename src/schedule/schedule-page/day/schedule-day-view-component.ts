import {
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { Clock } from '../../calendar/clock';
import type { ScheduleProperty } from '../../calendar/schedule-rows';
import { PlaceholderJobs } from '../../shared/placeholder-jobs';
import { gridColumn } from '../lanes';
import { ScheduleActions } from '../schedule-actions';
import { JobTileComponent } from '../tiles/job-tile-component';
import { PropertyCellComponent } from '../tiles/property-cell-component';
import { StayBarComponent } from '../tiles/stay-bar-component';
import { defaultSlot, layOutDay, TIME_SLOTS } from './day-layout';

/** The hours of a day side by side, and a row for each property. */
@Component({
  selector: 'vesk-schedule-day-view',
  imports: [JobTileComponent, PropertyCellComponent, ScrollWrapperComponent, StayBarComponent, TranslatePipe],
  templateUrl: './schedule-day-view-component.html',
  styleUrl: './schedule-day-view-component.scss',
})
export class ScheduleDayViewComponent {
  private readonly clock = inject(Clock);
  private readonly placeholders = inject(PlaceholderJobs);
  private readonly scroller = viewChild.required(ScrollWrapperComponent);
  private readonly head = viewChild.required<ElementRef<HTMLElement>>('head');
  protected readonly actions = inject(ScheduleActions);

  readonly properties = input.required<readonly ScheduleProperty[]>();
  /** "yyyy-MM-dd". */
  readonly day = input.required<string>();

  protected readonly slots = computed(() =>
    TIME_SLOTS.map((slot) => ({
      ...slot,
      tracks: gridColumn(slot),
      addLabel: translate('Add Job: {when}', { when: slot.label }),
    })),
  );
  protected readonly gridColumn = gridColumn;

  protected readonly laidOut = computed(() =>
    this.properties().map((property) => {
      const { id, timezone } = property;
      const now = this.clock.now()(timezone);
      const beingBooked = this.placeholders
        .all()
        .filter((job) => job.addressId === id && job.date === this.day());
      const { jobs, stays } = layOutDay(property, this.day(), beingBooked);
      // The last track stays free for booking.
      const tracks = `${'auto '.repeat(jobs.lanes + stays.lanes)}minmax(18px, 1fr)`;
      return { id, property, jobs, stays, tracks, currentHour: now.day === this.day() ? now.hour : null };
    }),
  );
  protected readonly rows = rowsInSight(this.laidOut, { wide: 72, narrow: 90, buffer: 4 });

  constructor() {
    // Scrolls once for each day: if the same day is read again, the grid stays where the person has put it.
    afterRenderEffect(() => {
      const day = this.day();
      untracked(() => this.scrollToDefaultTime(day));
    });
  }

  private scrollToDefaultTime(day: string): void {
    const rows = this.properties();
    const slot = defaultSlot(rows, day, this.clock.now()(rows[0]?.timezone));
    const [corner, ...headings] = this.head().nativeElement.children as unknown as HTMLElement[];
    const heading = headings[slot];
    if (!corner || !heading) return;
    // Leaves the hour before the slot in sight.
    this.scroller().scrollTo({ left: heading.offsetLeft - corner.offsetWidth - heading.offsetWidth });
  }
}
