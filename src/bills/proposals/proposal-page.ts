import { Component, computed, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import type { AccountProposal, Proposal } from '~/models/proposal';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ProposalBooking } from '../book-proposal/proposal-booking';
import { ProposalsService } from '../shared/proposals-service';
import { ProposalCardComponent } from './proposal-card-component';
import { handedProposal } from './proposal-exit';
import { publicProposal } from './proposal-rules';

/** An accepted proposal, to schedule its job. Parameters: `ProposalParams`, also with an `AccountProposal`. */
@Component({
  selector: 'app-proposal-page',
  imports: [ButtonComponent, PageComponent, ProposalCardComponent],
  template: `
    <app-page title="Accepted Proposal" canGoBack>
      @if (proposal(); as proposal) {
        <app-proposal-card form="accepted" [proposal]="proposal">
          <vesk-button class="primary full-width" type="button" text="Schedule Job" [action]="scheduleJob" />
        </app-proposal-card>
      }
    </app-page>
  `,
})
export class ProposalPage {
  private readonly booking = inject(ProposalBooking);
  private readonly params = inject(PageParams);
  private readonly proposals = inject(ProposalsService);
  private readonly queries = inject(QueryClient);
  private readonly viewer = inject(Viewer);

  private readonly handed = handedProposal<Proposal | AccountProposal>();
  protected readonly proposal = computed(
    () => this.handed && publicProposal(this.handed, this.viewer.name() ?? ''),
  );

  protected readonly scheduleJob = async () => {
    const shown = this.proposal();
    if (!shown) return;
    const proposal = shown.customer.address_ids ? shown : await this.withProperties(shown);
    await this.booking.schedule({ ...this.params.kept(), proposal });
  };

  /** Adds the properties' ids, which the account's list lacks. */
  private withProperties(proposal: Proposal): Promise<Proposal> {
    return this.queries.fetch(this.proposals.getProposal(proposal.uuid)).catch(() => proposal);
  }
}
