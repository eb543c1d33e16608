import { Component, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { ProposalCardComponent } from '../proposals/proposal-card-component';
import { ProposalsService } from '../shared/proposals-service';
import { whenUnreadable } from '../when-unreadable';

const NOT_VALID = {
  icon: 'alert-circle-outline',
  header: 'Proposal No Longer Valid',
  body: '',
  buttonText: 'Ok',
  buttonRoute: 'my-pros',
} satisfies SuccessPageParams;

/** Shows only a proposal's card. Parameter: `proposalUuid` in the path. */
@Component({
  selector: 'app-proposal-thumbnail-page',
  imports: [ProposalCardComponent],
  template: `
    <div class="sheet light-look">
      @if (proposal.data(); as proposal) {
        <app-proposal-card form="thumbnail" [proposal]="proposal" />
      }
    </div>
  `,
  styleUrl: './_thumbnail.scss',
})
export class ProposalThumbnailPage {
  private readonly navCtrl = inject(CustomNavController);
  private readonly proposals = inject(ProposalsService);

  private readonly uuid = inject(PageParams).get<string>('proposalUuid') ?? '';
  protected readonly proposal = query(() => this.proposals.getProposal(this.uuid));

  constructor() {
    whenUnreadable(this.proposal, () => this.navCtrl.navigateRoot('success-no-auth', NOT_VALID));
  }
}
