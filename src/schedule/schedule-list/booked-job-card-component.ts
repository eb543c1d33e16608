import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { nameOf } from '~/core/format/name-of';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { MessageComponent } from '~/messages/shared/message-component';
import type { JobCard } from '~/models/job-card';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { CardNoticeComponent } from '../cards/card-notice-component';
import { ScheduleService } from '../shared/schedule-service';
import { BidRowComponent } from './bid-row-component';
import { CardActions } from './card-actions';
import { hasQuotes, unassignedUpdateId } from './card-facts';
import { JobLineComponent } from './job-line-component';
import { JobScenarioComponent } from './job-scenario-component';
import { UnassignedSectionComponent } from './unassigned-section-component';

/** A booked job, and what has happened with its pro. */
@Component({
  selector: 'app-booked-job-card',
  imports: [
    BidRowComponent,
    CardButtonComponent,
    CardComponent,
    CardNoticeComponent,
    JobLineComponent,
    JobScenarioComponent,
    MessageComponent,
    TranslatePipe,
    UnassignedSectionComponent,
  ],
  templateUrl: './booked-job-card-component.html',
  styleUrl: '../cards/cards.scss',
})
export class BookedJobCardComponent {
  private readonly schedule = inject(ScheduleService);
  protected readonly actions = inject(CardActions);

  readonly card = input.required<JobCard>();

  protected readonly hasQuotes = computed(() => hasQuotes(this.card()));
  protected readonly updates = computed(
    () => this.card().template_data.activity_timelines?.[0]?.activity_timeline_items ?? [],
  );
  protected readonly unassigned = query(() => {
    const id = unassignedUpdateId(this.card());
    return id === undefined ? null : this.schedule.updatePage(id);
  });
  protected readonly nameOf = nameOf;
}
