import type { Proposal } from '~/models/proposal';

/** What the pages between a proposal and its booking pass on. */
export interface ProposalParams {
  proposal: Proposal;
  /** The hub that the client came from, and returns to. */
  clientHubUuId?: string;
  /** Only the hub knows this. Without an account, booking begins with creating one. */
  clientHasAccount?: boolean;
}
