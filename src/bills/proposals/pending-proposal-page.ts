import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { ModalService } from '~/core/modal/modal-service';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { ProposalBooking } from '../book-proposal/proposal-booking';
import { ProposalsService } from '../shared/proposals-service';
import { whenUnreadable } from '../when-unreadable';
import { ProposalCardComponent } from './proposal-card-component';
import { ProposalExit } from './proposal-exit';
import type { ProposalParams } from './proposal-params';

/**
 * An open proposal, to accept or reject. Parameters: `proposalUuid` in the path; from the hub also `ProposalParams`.
 */
@Component({
  selector: 'app-pending-proposal-page',
  imports: [
    ButtonComponent,
    PageComponent,
    PlaceholderCardsComponent,
    ProposalCardComponent,
    ServiceTitlePipe,
    TranslatePipe,
    VCurrencyPipe,
  ],
  template: `
    <app-page
      canGoBack
      [title]="isAccepted() ? 'Accepted Proposal' : 'Pending Proposal'"
      [loading]="read.pending() || accepted.pending()"
    >
      @let proposal = accepted.pending() ? null : this.proposal();
      @if (proposal && isAccepted()) {
        <app-proposal-card form="accepted" [proposal]="proposal">
          <vesk-button class="primary full-width" type="button" text="Schedule Job" [action]="schedule" />
        </app-proposal-card>
      } @else if (proposal) {
        <app-proposal-card form="pending" [proposal]="proposal">
          @for (former of proposal.takes_place_of; track $index) {
            @let service = former.service_name | serviceTitle;
            <p>
              {{
                (former.price === null
                  ? 'It takes the place of {service}.'
                  : 'It takes the place of {service} for {price}.'
                ) | translate: { service, price: former.price | vcurrency }
              }}
            </p>
          }
          <vesk-button class="primary full-width" type="button" text="Accept Proposal" [action]="accept" />
          <button type="button" class="action-body-inline" (click)="reject()">
            {{ 'Reject Proposal' | translate }}
          </button>
        </app-proposal-card>
      } @else {
        <vesk-placeholder-cards />
      }
    </app-page>
  `,
  styles: `
    p {
      margin: 0;
    }

    .action-body-inline {
      justify-self: center;
    }
  `,
})
export class PendingProposalPage {
  private readonly authState = inject(AuthState);
  private readonly booking = inject(ProposalBooking);
  private readonly confirmService = inject(ConfirmService);
  private readonly modals = inject(ModalService);
  private readonly pages = inject(PageFinder);
  private readonly params = inject(PageParams);
  private readonly proposals = inject(ProposalsService);
  private readonly util = inject(UtilService);

  private readonly uuid = this.params.get<string>('proposalUuid') ?? '';
  private readonly values: Partial<ProposalParams> = this.params.kept();
  private readonly exit = new ProposalExit();
  protected readonly read = query(() =>
    this.values.proposal ? null : this.proposals.getProposal(this.uuid),
  );
  protected readonly proposal = computed(() => this.values.proposal ?? this.read.data());

  /** The client's account shows whether the proposal was accepted; the link does not. */
  protected readonly accepted = query(() =>
    this.authState.signedIn() ? this.proposals.getProposals('accepted') : null,
  );
  protected readonly isAccepted = computed(() =>
    Boolean(this.accepted.data()?.some(({ uuid }) => uuid === this.uuid)),
  );

  constructor() {
    whenUnreadable(this.read, () => this.exit.leaveAsInvalid());
  }

  protected readonly schedule = async () => {
    const proposal = this.proposal();
    if (proposal) await this.booking.schedule({ ...this.values, proposal });
  };

  protected readonly accept = async () => {
    const proposal = this.proposal();
    if (!proposal) return;
    await this.proposals.acceptProposal(this.uuid);
    const notice = {
      header: 'Proposal Accepted',
      body: translate('Would you like to schedule a {service}?', {
        service: proposal.service_details.service_name,
      }),
      buttonText: 'Schedule Later',
      buttonRoute: this.exit.path(),
      secondButtonText: 'Schedule Now',
      secondCustomAction: this.schedule,
    } satisfies SuccessPageParams;
    void this.modals.open(await this.pages.loadPage('success'), {
      label: notice.header,
      params: notice,
      width: '420px',
      narrow: 'page',
    });
  };

  protected async reject(): Promise<void> {
    const isRejected = await this.confirmService.confirm({
      title: 'Reject Proposal?',
      body: 'You can no longer book it.',
      backText: 'Go Back',
      confirmText: 'Confirm',
      isDestructive: true,
      confirmAction: () => this.proposals.rejectProposal(this.uuid),
    });
    if (!isRejected) return;
    this.util.showSuccess('Proposal Rejected');
    await this.exit.leave();
  }
}
