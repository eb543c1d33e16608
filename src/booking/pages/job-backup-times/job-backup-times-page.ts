import { Component, afterNextRender, computed, inject, signal } from '@angular/core';
import { BackupTimesService } from '~/account/shared/backup-times-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { BackupTimeOption } from '~/models/backup-time-option';
import { buildAddressName } from '~/properties/shared/property-names';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ConfirmPages } from '../../services/sending/confirm-pages';

/** Chooses the times to which a job may move if its pro can't come. Parameter: `bookingId`. */
@Component({
  selector: 'app-job-backup-times-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    ServiceTitlePipe,
    TranslatePipe,
  ],
  templateUrl: './job-backup-times-page.html',
  styleUrl: '../day-boxes.scss',
})
export class JobBackupTimesPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly schedule = inject(ScheduleService);
  private readonly backupTimes = inject(BackupTimesService);

  private readonly bookingId = Number(this.params.get('bookingId'));
  protected readonly booking = query(() => (this.bookingId ? this.schedule.booking(this.bookingId) : null));
  protected readonly options = query(() =>
    this.bookingId ? this.backupTimes.jobBackupTimes(this.bookingId) : null,
  );
  protected readonly load = together(this.booking, this.options);
  protected readonly addressName = computed(() => buildAddressName(this.booking.data()?.address));

  /** The changed boxes, by date and time. */
  private readonly changes = computed(() => this.params.get<Record<string, boolean>>('changes') ?? {});
  protected readonly isChanged = computed(() =>
    (this.options.data() ?? []).some((time) => this.isChecked(time) !== time.selected),
  );
  private readonly opened = signal<string[]>([]);
  protected readonly error = signal('');

  protected readonly days = computed(() => {
    const options = this.options.data() ?? [];
    return [...new Set(options.map(({ date }) => date))].map((date) => {
      const times = options.filter((option) => option.date === date);
      const isInUse = times.some((time) => time.selected || keyOf(time) in this.changes());
      return { date, times, isOpen: isInUse || this.opened().includes(date) };
    });
  });

  protected readonly saveJobBackupTimes = async () => {
    // Unchanged times are saved, too, so they are read anew first.
    await this.options.refetch();
    const times = this.days()
      .flatMap((day) => day.times)
      .filter((time) => this.isChecked(time))
      .map(({ date, start_time }) => ({ date, start_time }));
    this.error.set('');
    try {
      await this.backupTimes.saveJobBackupTimes(this.bookingId, times);
    } catch (error) {
      return this.error.set(errorMessage(error));
    }
    await this.panel.leavePage(this.params);
  };

  constructor() {
    const pages = inject(ConfirmPages);
    if (!this.bookingId) afterNextRender(() => void pages.showIssueAccessingPage(this.params));
  }

  protected isChecked(time: BackupTimeOption): boolean {
    return this.changes()[keyOf(time)] ?? time.selected;
  }

  protected updateTimeChecked(time: BackupTimeOption, isChecked: boolean | null | undefined): void {
    this.params.set({ changes: { ...this.changes(), [keyOf(time)]: !!isChecked } });
  }

  protected addTimesToDate(date: string): void {
    this.opened.update((dates) => [...dates, date]);
  }
}

function keyOf({ date, start_time }: BackupTimeOption): string {
  return `${date} ${start_time}`;
}
