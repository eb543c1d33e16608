import { Component, computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { FormDirective, sameEntries } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import type { BackupTime } from '~/models/reschedule-settings';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { BackupTimesService, hasBackupTime } from '../shared/backup-times-service';
import { type BackupDay, BackupDayComponent } from './backup-day-component';

/** Sets, for each weekday, the time to which a job may move if its pro can't come. */
@Component({
  selector: 'app-backup-times-page',
  imports: [
    BackupDayComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ForAdminsComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    PrefetchDirective,
    TextComponent,
  ],
  template: `
    <app-page title="Default Backup Times" canGoBack>
      @if (settings.data()) {
        <form class="fields" veskForm admins [alsoChanged]="isChanged()">
          <vesk-text
            class="text-center"
            body="If my Pro can't make the time I booked, automatically find a new time for my job at one of these times:"
          />
          <vesk-card>
            <div class="fields">
              @for (day of days(); track day.week_day) {
                <app-backup-day [day]="day" (dayChange)="edit($event)" />
              }
            </div>
          </vesk-card>
          <vesk-error-message [text]="error()" />
          <app-for-admins>
            <vesk-button class="primary" text="Save Changes" prefetch="success" [action]="save" />
          </app-for-admins>
        </form>
      } @else {
        <vesk-load-error [query]="settings" />
      }
    </app-page>
  `,
})
export class BackupTimesPage {
  private readonly backupTimes = inject(BackupTimesService);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);

  protected readonly settings = query(() => this.backupTimes.settings);
  /** The changed days, by weekday. */
  private readonly edited = signal<Partial<Record<number, BackupDay>>>({});
  private readonly stored = computed(() => (this.settings.data()?.times ?? []).map(dayOf));
  protected readonly days = computed(() => this.stored().map((day) => this.edited()[day.week_day] ?? day));
  protected readonly isChanged = computed(() => !sameEntries(this.days(), this.stored()));
  protected readonly error = signal('');

  protected readonly save = async () => {
    this.error.set('');
    if (!this.days().every(isComplete)) {
      return this.error.set('Please select both a start time and and end time for each day.');
    }
    // All days are saved together, so first reads the unchanged days anew.
    await this.settings.refetch();
    try {
      await this.backupTimes.saveBackupTimes(this.days());
    } catch (error) {
      return this.error.set(errorMessage(error));
    }
    await this.panel.replacePage(this.params, 'success', {
      header: 'Default Backup Times Saved',
      buttonText: 'Ok',
      buttonRoute: 'more',
    });
  };

  protected edit(day: BackupDay): void {
    this.edited.update((days) => ({ ...days, [day.week_day]: day }));
  }
}

function dayOf(time: BackupTime): BackupDay {
  return hasBackupTime(time)
    ? { ...time, checked: true }
    : { ...time, checked: false, start_time: null, end_time: null };
}

function isComplete({ checked, start_time, end_time }: BackupDay): boolean {
  return !checked || [start_time, end_time].every((time) => time && time !== '00:00');
}
