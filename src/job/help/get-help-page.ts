import { Component, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { ChatOpener } from '~/ai/shared/chat-opener';
import { QueryClient } from '~/core/data/query-client';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { SlowPress } from '~/core/util/slow-press';
import { UtilService } from '~/core/util/util-service';
import { PastJobsService } from '~/job-history/shared/past-jobs-service';
import { PropertyNeed } from '~/properties/shared/property-need';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ChoiceRowComponent } from '../shared/help/choice-row-component';
import { JobIssueRouting } from './job-issue-routing';

/** Asks what help the customer needs. Parameter: `cleaningId`, if the customer comes from a job. */
@Component({
  selector: 'app-get-help-page',
  imports: [CardComponent, ChoiceRowComponent, PageComponent, TranslatePipe],
  template: `
    <app-page title="Get Help" canGoBack>
      <vesk-card>
        <h3 class="title-inline text-center">{{ 'What can we help with?' | translate }}</h3>
        <app-choice-row
          image="assets/img/home-heart.svg"
          header="How to Use VESK"
          text="Ask a question about VESK."
          (action)="howToUseVesk()"
        />
        <app-choice-row
          image="assets/img/repair-tools.svg"
          [header]="cleaningId ? 'Issue with this Job' : 'Issue with a Job'"
          [text]="
            cleaningId ? 'Notify us of an issue with this job/pro.' : 'Notify us of an issue with a job/pro.'
          "
          (action)="jobIssue()"
        />
        <app-choice-row
          image="assets/img/billing-issue.svg"
          header="Issue with Billing"
          text="Ask us a question about charges or credits."
          (action)="billingIssue()"
        />
        <app-choice-row
          image="assets/img/help.svg"
          header="Other"
          text="Note: The slowest option"
          (action)="otherQuestion()"
        />
      </vesk-card>
    </app-page>
  `,
  styleUrl: '../shared/help/choices.scss',
})
export class GetHelpPage {
  private readonly client = inject(ClientService);
  private readonly panel = inject(RightSidePanelService);
  private readonly pastJobs = inject(PastJobsService);
  private readonly queries = inject(QueryClient);
  private readonly routing = inject(JobIssueRouting);
  private readonly propertyNeed = inject(PropertyNeed);
  private readonly util = inject(UtilService);
  private readonly press = new SlowPress();

  private readonly chat = inject(ChatOpener);
  protected readonly cleaningId = Number(inject(PageParams).get('cleaningId'));

  protected howToUseVesk(): Promise<void> {
    return this.openChatWithMessage(translate('I have a question about VESK:'));
  }

  protected otherQuestion(): Promise<void> {
    return this.openChatWithMessage(translate('I have a question:'));
  }

  protected jobIssue(): Promise<void> {
    return this.press.run(async (isWanted) => {
      if (this.cleaningId) return this.routing.open(this.cleaningId, undefined, isWanted);
      const history = await this.queries.fetch(this.pastJobs.cleaningsHistory());
      if (!isWanted()) return;
      const hasJobs = history.some((job) => job.service && job.start_datetime_local);
      if (hasJobs) await this.panel.navigateTo('job-issue');
      else await this.routing.contactConcierge('Job Issue');
    });
  }

  protected billingIssue(): Promise<void> {
    return this.press.run(async (isWanted) => {
      const properties = await this.queries.fetch(this.client.properties);
      if (!isWanted()) return;
      if (!properties.length) {
        const refusal = 'Please add a property to your account before contacting concierge about billing.';
        return this.propertyNeed.tell(refusal, 10_000);
      }
      this.util.showInfo(
        'Please tap the question mark on the billing item you have questions on, and we typically help within 4 business hours.',
        10_000,
      );
      await this.panel.navigateTo('billing-history');
    });
  }

  private async openChatWithMessage(opening: string): Promise<void> {
    await this.chat.ask(`${opening} `);
    this.panel.closeRightSidePanel();
  }
}
