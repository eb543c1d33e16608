import { Component, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { AccountProposal } from '~/models/proposal';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ProposalsService } from '../shared/proposals-service';

const TEXTS = {
  pending: { title: 'Pending Proposals', none: 'No pending proposals' },
  accepted: { title: 'Accepted Proposals', none: 'No accepted proposals' },
};

/** The account's proposals. Parameter: `proposalStatus` in the path. */
@Component({
  selector: 'app-proposals-page',
  imports: [
    AlertComponent,
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    ServiceTitlePipe,
    TextComponent,
    TranslatePipe,
  ],
  template: `
    <app-page [title]="texts.title" canGoBack [loading]="list.pending()">
      @if (list.data(); as proposals) {
        <div class="cards">
          @for (proposal of proposals; track proposal.uuid) {
            @let date = proposal.created_at | parseDateTime: 'MMM d' : 'local';
            <vesk-card class="card-button-only">
              <vesk-card-button (action)="open(proposal)">
                <span class="row">
                  <vesk-image src="assets/img/proposals-black.svg" />
                  <span>
                    <b>{{ proposal.proposable.team_service.name | serviceTitle }}</b>
                    <small>{{
                      'Sent {date} by {name}' | translate: { date, name: proposal.team.owner.first_name }
                    }}</small>
                  </span>
                </span>
              </vesk-card-button>
            </vesk-card>
          } @empty {
            <vesk-alert class="text-center"><vesk-text [helper]="texts.none" /></vesk-alert>
          }
        </div>
      } @else {
        <vesk-load-error [query]="list" />
      }
    </app-page>
  `,
  styleUrl: './_rows.scss',
})
export class ProposalsPage {
  private readonly navCtrl = inject(CustomNavController);
  private readonly proposals = inject(ProposalsService);

  private readonly status = inject(PageParams).get('proposalStatus') === 'pending' ? 'pending' : 'accepted';
  protected readonly texts = TEXTS[this.status];
  protected readonly list = query(() => this.proposals.getProposals(this.status));

  protected open(proposal: AccountProposal): void {
    if (this.status === 'pending') void this.navCtrl.navigateForward(`pending-proposal/${proposal.uuid}`);
    else void this.navCtrl.navigateForward('accepted-proposal', { proposal });
  }
}
