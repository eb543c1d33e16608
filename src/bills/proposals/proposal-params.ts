import type { Proposal } from '~/models/proposal';

/** What travels from page to page, from the hub or a list to the booking. */
export interface ProposalParams {
  proposal: Proposal;
  /** The hub that the client came from, and returns to. */
  clientHubUuId?: string;
  /** Only the hub knows it. Without an account, booking begins with creating one. */
  clientHasAccount?: boolean;
}
