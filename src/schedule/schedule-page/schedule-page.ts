import { Component, computed, effect, inject, untracked } from '@angular/core';
import { Viewer } from '~/core/session/viewer';
import { AboutThisPageComponent } from '~/onboarding/shared/about-this-page-component';
import { NoPropertiesComponent } from '~/properties/shared/no-properties-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WayToSchedule } from '../shared/way-to-schedule';
import { ScheduleDayViewComponent } from './day/schedule-day-view-component';
import { ScheduleWeeklyFilterComponent } from './header/schedule-weekly-filter-component';
import { ScheduleListViewComponent } from './list/schedule-list-view-component';
import { ScheduleMonthlyViewComponent } from './month/schedule-monthly-view-component';
import { ScheduleActions } from './schedule-actions';
import { ScheduleChoices } from './schedule-choices';
import { ScheduleData } from './schedule-data';
import { ScheduleWeeklyViewComponent } from './week/schedule-weekly-view-component';

/** The jobs, stays and requests of all properties by week, day, month or list. Parameters: `ScheduleParams`. */
@Component({
  selector: 'app-schedule-page',
  imports: [
    AboutThisPageComponent,
    AlertComponent,
    BottomNavComponent,
    LoadErrorComponent,
    NoPropertiesComponent,
    ScheduleDayViewComponent,
    ScheduleListViewComponent,
    ScheduleMonthlyViewComponent,
    ScheduleWeeklyFilterComponent,
    ScheduleWeeklyViewComponent,
    TextComponent,
  ],
  providers: [ScheduleActions, ScheduleChoices, ScheduleData],
  templateUrl: './schedule-page.html',
  styleUrl: './schedule-page.scss',
})
export class SchedulePage {
  private readonly viewer = inject(Viewer);
  private readonly actions = inject(ScheduleActions);
  protected readonly choices = inject(ScheduleChoices);
  protected readonly data = inject(ScheduleData);

  /** Undefined until the properties are read. */
  protected readonly hasProperties = computed(() => {
    const properties = this.data.properties.data();
    return properties && properties.length > 0;
  });

  constructor() {
    inject(WayToSchedule).noteAllProperties();
    effect(() => {
      if (!this.hasProperties() || this.choices.example()) return;
      untracked(() => this.actions.makeCurrent(this.viewer.propertyId()));
    });
  }
}
