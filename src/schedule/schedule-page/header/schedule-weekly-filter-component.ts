import { Component, computed, effect, inject, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { DateTime } from 'luxon';
import { agentEnabled } from '~/ai/shared/agent-enabled';
import type { Query } from '~/core/data/query';
import { addDays } from '~/core/format/days';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { FilterChipsComponent } from '~/ui-kit/layout/filter-tree/filter-chips-component';
import { FilterTreeComponent } from '~/ui-kit/layout/filter-tree/filter-tree-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { SCHEDULE_AGENT, ScheduleActions } from '../schedule-actions';
import { ScheduleChoices } from '../schedule-choices';
import { ScheduleData } from '../schedule-data';
import { type DateRangeOption, getPeriodRangeText, type ScheduleViewMode } from '../schedule-periods';
import { filterGroups, withoutGone } from './filter-groups';

const MODES: SelectItem<ScheduleViewMode>[] = [
  { value: 'LIST', viewValue: 'List' },
  { value: 'DAY', viewValue: 'Day' },
  { value: 'SEVEN_DAYS', viewValue: '7 Days' },
  { value: 'WEEK_MON_SUN', viewValue: 'Week' },
  { value: 'MONTHLY', viewValue: 'Month' },
];

const RANGES: SelectItem<DateRangeOption>[] = [
  { value: 'today', viewValue: 'Today' },
  { value: 'this_week', viewValue: 'This Week' },
  { value: 'this_month', viewValue: 'This Month' },
  { value: 'last_week', viewValue: 'Last Week' },
  { value: 'last_month', viewValue: 'Last Month' },
  { value: 'custom', viewValue: 'Custom' },
];

/** The header of the schedule: period, mode, search and filters, with the buttons for a new job and for the agent. */
@Component({
  selector: 'vesk-schedule-weekly-filter',
  imports: [
    AgentButtonComponent,
    DatepickerComponent,
    FilterChipsComponent,
    FilterTreeComponent,
    FormsModule,
    HeaderSelectComponent,
    PageHeaderComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './schedule-weekly-filter-component.html',
  styleUrl: './schedule-weekly-filter-component.scss',
})
export class ScheduleWeeklyFilterComponent {
  protected readonly choices = inject(ScheduleChoices);
  protected readonly data = inject(ScheduleData);
  protected readonly actions = inject(ScheduleActions);

  protected readonly modes = MODES;
  protected readonly ranges = RANGES;
  protected readonly periodText = computed(() =>
    getPeriodRangeText(this.choices.mode(), this.choices.period()),
  );
  protected readonly groups = computed(() =>
    filterGroups(this.data.properties.data() ?? [], this.data.pros.data() ?? [], this.choices.filters()),
  );

  protected readonly isAgentEnabled = agentEnabled(SCHEDULE_AGENT.flow);

  constructor() {
    const settled = <T>(list: Query<T>) => (list.fetching() || list.error() ? undefined : list.data());
    effect(() => {
      const filters = this.choices.filters();
      const left = withoutGone(filters, settled(this.data.properties), settled(this.data.pros));
      if (left !== filters) untracked(() => this.choices.setFilters(left));
    });
  }

  protected changeDateRangeOption(option: DateRangeOption): void {
    const today = this.choices.today();
    const custom = option === 'custom' ? { startDate: addDays(today, -7), endDate: addDays(today, 7) } : null;
    this.choices.setListRange({ option, custom });
  }

  protected changeStart(date: Date): void {
    const startDate = dayOf(date);
    const { endDate } = this.choices.period();
    const custom = { startDate, endDate: endDate < startDate ? startDate : endDate };
    this.choices.setListRange({ option: 'custom', custom });
  }

  protected changeEnd(date: Date): void {
    const endDate = dayOf(date);
    const { startDate } = this.choices.period();
    const custom = { startDate: startDate > endDate ? endDate : startDate, endDate };
    this.choices.setListRange({ option: 'custom', custom });
  }
}

function dayOf(date: Date): string {
  return DateTime.fromJSDate(date).toFormat('yyyy-MM-dd');
}
