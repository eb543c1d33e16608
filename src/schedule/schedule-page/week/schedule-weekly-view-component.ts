import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { query } from '~/core/data/query';
import { nameOf } from '~/core/format/name-of';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ProsService } from '~/pros/shared/pros-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { PopoverComponent } from '~/ui-kit/layout/popover/popover-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { dayInPeriod, dayLabel, daysOf, type PeriodRange } from '../../calendar/calendar-dates';
import type { JobEvent } from '../../calendar/schedule-event';
import { keepOrder, type ScheduleProperty } from '../../calendar/schedule-rows';
import { PlaceholderJobs } from '../../shared/placeholder-jobs';
import { gridColumn } from '../lanes';
import { ScheduleActions } from '../schedule-actions';
import { ScheduleChoices } from '../schedule-choices';
import { ScheduleData } from '../schedule-data';
import { JobTileComponent } from '../tiles/job-tile-component';
import { PropertyCellComponent } from '../tiles/property-cell-component';
import { RequestTileComponent } from '../tiles/request-tile-component';
import { StayBarComponent } from '../tiles/stay-bar-component';
import {
  canBeAssigned,
  type DaySort,
  pageSizeOf,
  placeStays,
  sortByDay,
  withPlaceholders,
} from './week-layout';

/** Seven days side by side, and a row for each property. */
@Component({
  selector: 'vesk-schedule-weekly-view',
  imports: [
    ImageComponent,
    JobTileComponent,
    PopoverComponent,
    PropertyCellComponent,
    RequestTileComponent,
    ScrollWrapperComponent,
    SmallButtonComponent,
    StayBarComponent,
    TranslatePipe,
  ],
  templateUrl: './schedule-weekly-view-component.html',
  styleUrl: './schedule-weekly-view-component.scss',
})
export class ScheduleWeeklyViewComponent {
  private readonly choices = inject(ScheduleChoices);
  private readonly data = inject(ScheduleData);
  private readonly placeholders = inject(PlaceholderJobs);
  private readonly pros = inject(ProsService);
  private readonly scroller = viewChild.required(ScrollWrapperComponent);
  protected readonly actions = inject(ScheduleActions);
  protected readonly today = this.choices.today;

  readonly properties = input.required<readonly ScheduleProperty[]>();
  readonly period = input.required<PeriodRange>();

  protected readonly directions = [
    { direction: 'asc', label: 'Sort {day} ascending', icon: 'assets/svg/caret-up.svg' },
    { direction: 'desc', label: 'Sort {day} descending', icon: 'assets/svg/caret-down.svg' },
  ] as const;
  protected readonly gridColumn = gridColumn;
  /** The distance from the top of a row, in px. */
  protected readonly belowLanes = (lanes: number) => 6 + lanes * 25;
  protected readonly canBeAssigned = canBeAssigned;

  protected readonly columns = computed(() =>
    daysOf(this.period()).map((day, index) => ({
      day,
      label: dayInPeriod(day, 'EEE MMM d'),
      addLabel: translate('Add Job: {when}', { when: dayLabel(day, 'EEE MMM d') }),
      tracks: gridColumn({ start: index * 2, end: index * 2 + 2 }),
    })),
  );

  private readonly firstDay = computed(() => this.period().startDate);
  protected readonly sorted = linkedSignal<string, DaySort | undefined>({
    source: this.firstDay,
    computation: () => untracked(this.choices.sort),
  });
  /** Sorts the rows anew only for another sort, period, filter or search: a row does not move when it gets a job. */
  private readonly ordered = linkedSignal<
    { rows: readonly ScheduleProperty[]; sort: DaySort | undefined; selection: string },
    readonly ScheduleProperty[]
  >({
    source: () => ({ rows: this.properties(), sort: this.sorted(), selection: this.data.selection() }),
    computation: ({ rows, sort, selection }, previous) => {
      if (!sort) return rows;
      const kept = keepOrder(rows, previous?.value ?? []);
      const isSorted = previous?.source.sort === sort && previous.source.selection === selection;
      return isSorted ? kept : sortByDay(kept, sort);
    },
  });

  private readonly pageSize = computed(() => pageSizeOf(this.properties()));
  protected readonly lastPage = computed(() =>
    Math.max(0, Math.ceil(this.properties().length / this.pageSize()) - 1),
  );
  protected readonly page = computed(() => Math.min(this.choices.page(), this.lastPage()));

  private readonly pageRows = computed(() => {
    const first = this.page() * this.pageSize();
    return this.ordered()
      .slice(first, first + this.pageSize())
      .map((property) => this.layOut(property));
  });
  protected readonly rows = rowsInSight(this.pageRows, { wide: 96, narrow: 110, buffer: 4 });

  private readonly assignable = query(() => (this.choices.example() ? null : this.pros.assignable));
  protected readonly privatePros = computed(() =>
    (this.assignable.data() ?? []).flatMap((pro) =>
      pro.main_team_id ? { name: nameOf(pro), team_id: pro.main_team_id } : [],
    ),
  );
  /** The menu that was opened last. In a list, so that each job's button gets a menu of its own, which begins open. */
  protected readonly proMenus = signal<{ job: JobEvent; origin: HTMLElement }[]>([]);
  protected readonly isProMenuOpen = signal(false);
  protected readonly showAllTimesProposals = signal<readonly number[]>([]);

  protected sort(sort: DaySort): void {
    this.sorted.set({ ...sort });
    this.choices.setSort(sort);
  }

  protected goToPage(page: number): void {
    this.choices.setPage(page);
    this.scroller().scrollTo({ top: 0 });
  }

  protected showProMenu(job: JobEvent, origin: HTMLElement): void {
    this.isProMenuOpen.set(!this.isProMenuOpen() || this.proMenus()[0]?.origin !== origin);
    this.proMenus.set([{ job, origin }]);
  }

  protected viewAllRequestTimes(id: number): void {
    this.showAllTimesProposals.update((ids) => [...ids, id]);
  }

  private layOut(property: ScheduleProperty) {
    const { id, jobs, availabilityRequests, reservations } = property;
    const beingBooked = this.placeholders.all().filter(({ addressId }) => addressId === id);
    const cells = this.columns().map((column) => ({
      ...column,
      jobs: withPlaceholders(
        jobs.filter(({ startDate }) => startDate === column.day),
        beingBooked.filter(({ date }) => date === column.day),
      ),
      requests: availabilityRequests.filter(({ startDate }) => startDate === column.day),
    }));
    return { id, property, cells, stays: placeStays(reservations, this.period()) };
  }
}
