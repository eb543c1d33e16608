import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { BookingDetails } from '~/models/booking-details';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { issueOf } from './job-facts';
import { JobPageActions } from './job-page-actions';

/** Reports of a pro that the customer has to answer. */
@Component({
  selector: 'app-issue-alerts',
  imports: [AlertComponent, ButtonComponent, TextComponent, TranslatePipe],
  templateUrl: './issue-alerts-component.html',
  styleUrl: '../job-sections.scss',
})
export class IssueAlertsComponent {
  private readonly actions = inject(JobPageActions);

  readonly booking = input.required<BookingDetails>();

  private readonly pro = computed(() => this.booking().booking.current_job.homekeepers.at(0));
  protected readonly issue = computed(() => issueOf(this.booking()));
  protected readonly who = computed(() => ({ name: this.pro()?.first_name ?? translate('Pro') }));

  protected readonly skipJob = () => this.actions.skipJob(this.booking());
  protected readonly rescheduleJob = () => this.actions.rescheduleJob(this.booking());
  protected readonly callPro = () => this.actions.callPro(this.booking(), this.pro());
  protected readonly reportNoShow = () => this.actions.reportNoShow(this.booking(), this.pro());
}
