import { Component, type OnInit, computed, effect, inject, input, output, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { LoggerService } from '~/core/events/logger-service';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { NotificationChannel } from '~/models/waterfall-notification-history';
import { ProSearchService } from '~/pros/shared/pro-search-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { channelsOf } from '~/ui-kit/layout/stepper/notification-channels';
import type { NotificationDetailsParams } from './notification-details-params';
import { SearchStatusComponent } from './search-status-component';
import { type TimelineStep, stepDetails } from './timeline-step';

/** An entry of the timeline. When opened, it reads how the pro was notified. */
@Component({
  selector: 'app-search-step',
  imports: [ImageComponent, LoaderComponent, SearchStatusComponent, TextComponent, TranslatePipe],
  templateUrl: './search-step-component.html',
  styleUrl: './search-step-component.scss',
})
export class SearchStepComponent implements OnInit {
  private readonly params = inject(PageParams);
  private readonly proSearch = inject(ProSearchService);

  readonly step = input.required<TimelineStep>();
  readonly viewPro = output<number>();
  readonly viewHistory = output<NotificationDetailsParams>();

  private readonly recordId = computed(() => {
    const { type, data } = this.step().entry;
    return (type === 'history' && data.unassigned_job_id && data.id) || null;
  });

  protected readonly expanded = signal(false);
  protected readonly history = query(() => {
    const id = this.recordId();
    return id && this.expanded() ? this.proSearch.waterfallNotificationHistory(id) : null;
  });
  protected readonly details = computed(() => stepDetails(this.step().entry, this.history.data()));
  protected readonly channels = computed(() => channelsOf(this.history.data() ?? {}));

  constructor() {
    const [util, logger] = [inject(UtilService), inject(LoggerService)];
    effect(() => {
      const error = this.history.error();
      if (!error || this.history.fetching()) return;
      util.showError(errorMessage(error), 10_000);
      logger.error(error);
    });
  }

  ngOnInit(): void {
    this.expanded.set(this.recordId() !== null && this.params.get('readStep') === this.recordId());
  }

  protected showChannel(notificationType: NotificationChannel): void {
    const notificationId = Number(this.recordId());
    // Keeps the entry open for people who come back from a message.
    this.params.set({ readStep: notificationId });
    this.viewHistory.emit({ notificationId, notificationType });
  }
}
