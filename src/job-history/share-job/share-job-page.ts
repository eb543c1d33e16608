import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { helpArticle } from '~/core/environment/help-article';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { COPY_FAILED, CopyMark } from '~/core/util/copy-mark';
import { UtilService } from '~/core/util/util-service';
import type { BookingDetails } from '~/models/booking-details';
import type { JobDetail } from '~/models/job-detail';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import { buildJobLink } from '../shared/job-links';
import { sharedJobCard, type ShareJobParams } from './shared-job-card';

/** Makes a link to a job, for its pro or for somebody else. Parameters: `ShareJobParams`. */
@Component({
  selector: 'app-share-job-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    InitialsIconComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    TelephonePipe,
    TextComponent,
    ServiceTitlePipe,
    TranslatePipe,
  ],
  templateUrl: './share-job-page.html',
  styleUrl: './share-job-page.scss',
})
export class ShareJobPage {
  private readonly schedule = inject(ScheduleService);
  private readonly util = inject(UtilService);
  private readonly writes = inject(ScheduleWrites);

  private readonly opening = inject(PageParams).all() as ShareJobParams;

  protected readonly article = helpArticle('job-links');
  protected readonly job = query<BookingDetails | JobDetail>(() => {
    const { bookingId, jobId } = this.opening;
    if (bookingId) return this.schedule.booking(bookingId);
    return jobId ? this.schedule.jobDetail(jobId) : null;
  });
  protected readonly card = computed(() => {
    const job = this.job.data();
    return job && sharedJobCard(job);
  });
  private readonly bookingId = computed(() => this.card()?.bookingId);
  protected readonly title = computed(() => {
    const name = this.card()?.pro?.first_name;
    return name ? translate('Send Link to {name}', { name }) : 'Send Link';
  });
  /** Contains markup. */
  protected readonly invitation = computed(() => {
    const name = this.card()?.pro?.first_name;
    if (this.opening.isPastJobLink || !name)
      return escapeHtml(translate("You can share this link to the job:'"));
    return translate(
      '{name} can see this job in the <u>VESK Pro App</u> if they use their email on file. You can also share a link to the job with them:',
      { name: escapeHtml(name) },
    );
  });
  protected readonly jobLink = signal('');
  protected readonly failure = signal('');
  protected readonly copied = new CopyMark();

  constructor() {
    if (!this.opening.bookingId && !this.opening.jobId)
      void inject(CustomNavController).navigateRoot('past-jobs');
    effect(() => {
      const bookingId = this.bookingId();
      if (bookingId) untracked(() => void this.createLink(bookingId));
    });
  }

  protected readonly copyLink = async () => {
    this.failure.set('');
    if (!(await this.copied.copy(this.jobLink()))) this.failure.set(COPY_FAILED);
  };

  protected learnMore(): Promise<void> {
    return this.util.openUrl(this.article);
  }

  private async createLink(bookingId: number): Promise<void> {
    try {
      const { uuid } = await this.writes.createJobLink({
        link_origin_id: bookingId,
        link_origin_key: 'booking',
      });
      this.jobLink.set(buildJobLink(uuid, this.opening.isPastJobLink === true));
    } catch (error) {
      this.failure.set(errorMessage(error));
    }
  }
}
