import { inject, afterNextRender } from '@angular/core';
import type { FirstPage } from '~/auth/shared/auth';
import { Steps } from '~/core/data/steps';
import { LoadingStateService } from '~/core/loading/loading-state-service';
import { PageParams } from '~/core/navigation/page-params';
import { Handover } from '~/core/storage/handover';
import type { Proposal } from '~/models/proposal';
import { handedProposal } from '../proposals/proposal-exit';
import type { ProposalParams } from '../proposals/proposal-params';
import { isSentTo } from '../proposals/proposal-rules';
import { ProposalBooking } from './proposal-booking';

/**
 * The common part of the two pages that sign a proposal's client in or up. If another account was signed in, even a
 * guest's, the application starts anew at the same page, which then opens the booking. Create it where `inject()`
 * works.
 */
export class SignInToBook {
  private readonly booking = inject(ProposalBooking);
  private readonly handover = inject(Handover);
  private readonly params = inject(PageParams);
  private readonly steps = new Steps();

  readonly proposal: Proposal | undefined;

  /** `onceIn` runs between signing in and booking. */
  constructor(
    private readonly path: string,
    private readonly onceIn: () => unknown = () => undefined,
  ) {
    const resumed = this.handover.take<Partial<ProposalParams>>(path);
    if (resumed) {
      this.params.set(resumed);
      const busy = inject(LoadingStateService);
      afterNextRender(() => void busy.run(() => this.bookIfClient()));
    }
    this.proposal = handedProposal();
  }

  /** Why this person cannot book the proposal. Empty if they can. */
  refusalOf(email: string): string {
    return this.proposal && !isSentTo(this.proposal, email)
      ? 'This proposal was sent to a different user. Please log into the user the proposal was sent to.'
      : '';
  }

  /**
   * Signs in with `enter`, and begins the booking, unless `enter` resolves with null, like `Auth.login` for a guest who
   * stays. If only the booking did not open, the next press does not sign in again.
   */
  async book(email: string, enter: (firstPage: FirstPage) => Promise<unknown>): Promise<void> {
    const isIn = await this.steps.runFor('account', email, async () => {
      if ((await enter(this.firstPage)) === null) return false;
      await this.onceIn();
      return true;
    });
    if (!isIn) return this.steps.forget('account');
    if (this.proposal) await this.booking.goToBookJob(this.proposal);
  }

  /** Begins the booking if the proposal's client is signed in. */
  async bookIfClient(): Promise<void> {
    const { proposal } = this;
    if (!proposal || !(await this.booking.isClientSignedIn(proposal))) return;
    await this.book(proposal.customer.email ?? '', () => Promise.resolve());
  }

  readonly firstPage: FirstPage = () => {
    this.handover.leave(this.path, this.params.kept());
    return `/${this.path}`;
  };
}
