import type { Proposal } from '~/models/proposal';

/** The values that the pages pass on, from the hub or a list to the booking. */
export interface ProposalParams {
  proposal: Proposal;
  /** The hub that the client came from, and returns to. */
  clientHubUuId?: string;
  /** Only the hub knows this. Without an account, booking begins with creating one. */
  clientHasAccount?: boolean;
}
