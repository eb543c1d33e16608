import { nameOf } from '~/core/format/name-of';
import type { AccountProposal, Proposal } from '~/models/proposal';

/**
 * Turns either form of a proposal into the public one. The account's lists have neither the client's name nor the
 * properties' ids.
 */
export function publicProposal(proposal: Proposal | AccountProposal, clientName: string): Proposal {
  if ('service_details' in proposal) return proposal;
  const { uuid, created_at, description, addresses, customer, proposable } = proposal;
  const { owner } = proposal.team;
  const { id, email, phone } = owner;
  return {
    uuid,
    created_at,
    description,
    team: { owner: { id, name: nameOf(owner), email, phone } },
    customer: { name: clientName, email: customer?.email, addresses },
    service_details: {
      service_name: proposable.team_service.name,
      price: proposable.client_price,
      team_service_key: proposable.team_service.key,
    },
  };
}

/** A copy of the proposal for this property only. */
export function narrowedTo(proposal: Proposal, propertyId: number): Proposal {
  const { customer } = proposal;
  const addresses = customer.addresses?.filter((_, index) => customer.address_ids?.[index] === propertyId);
  return { ...proposal, customer: { ...customer, address_ids: [propertyId], addresses } };
}

/** Upper and lower case must match. A proposal without an e-mail address is for anybody. */
export function isSentTo({ customer }: Proposal, email: string): boolean {
  return !customer.email || customer.email === email;
}
