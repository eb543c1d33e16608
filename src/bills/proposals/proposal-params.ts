import type { Proposal } from '~/models/proposal';

/** What the pages between a proposal and its booking pass on. */
export interface ProposalParams {
  proposal: Proposal;
  /** The hub that the client came from, and returns to. */
  clientHubUuId?: string;
  /** Set only by the hub. Unless true, booking begins with creating an account. */
  clientHasAccount?: boolean;
}
