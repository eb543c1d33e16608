import { Component, computed, inject, input } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobCard } from '~/models/job-card';
import { isForTwoPros } from '~/models/service-type-details';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { guardPress } from '~/ui-kit/press-guard';
import { CardNoticeComponent } from '../cards/card-notice-component';
import { CardLineComponent } from '../shared/cards/card-line-component';
import { BidRowComponent } from './bid-row-component';
import { CardActions } from './card-actions';
import { hasQuotes, jobRequestStatus } from './card-facts';

/** A job that is being offered to pros, or that no pro has taken. */
@Component({
  selector: 'app-job-request-card',
  imports: [
    BidRowComponent,
    CardButtonComponent,
    CardComponent,
    CardLineComponent,
    CardNoticeComponent,
    ImageComponent,
    ParseDateTimePipe,
    ServiceTitlePipe,
    TranslatePipe,
  ],
  templateUrl: './job-request-card-component.html',
  styleUrl: '../cards/cards.scss',
  styles: `
    .window {
      margin-top: 6px;
    }
  `,
  // The bids contain a link, so they cannot stand inside the button. A press beside the link still opens the job.
  host: { '(click)': 'open()' },
})
export class JobRequestCardComponent {
  private readonly actions = inject(CardActions);

  readonly card = input.required<JobCard>();

  protected readonly isPending = computed(() => jobRequestStatus(this.card()) === 'pending');
  protected readonly service = computed(
    () => this.card().template_data.job?.service_type_details?.name ?? '',
  );
  protected readonly offersBids = computed(
    () => hasQuotes(this.card()) && !isForTwoPros(this.card().template_data.job?.service_type_details),
  );

  protected readonly open = guardPress(() => void this.actions.goToJobPage(this.card()));
}
