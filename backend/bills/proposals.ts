import type { AccountProposal, OfferedPlace, Proposal as PublicProposal } from '../../src/models/proposal.ts';
import { fail } from '../http.ts';
import { existingPro } from '../jobs/assignment.ts';
import { addToList } from '../pros/lists.ts';
import { fullName, ownerOf } from '../records/account.ts';
import { addresses, type Address } from '../records/address.ts';
import { jobPros } from '../records/job-pro.ts';
import { proposals, type Proposal } from '../records/proposal.ts';
import { findService } from '../records/service.ts';
import { findTeamService, teamServices } from '../records/team-service.ts';
import type { Session } from '../session.ts';
import type { Store, Stored } from '../store.ts';

export const senderOf = (store: Store, { account_id, homekeeper_id }: Proposal) =>
  existingPro(store, account_id, homekeeper_id);

const serviceKeyOf = (store: Store, proposal: Proposal): string =>
  `${senderOf(store, proposal).main_team_id}.${proposal.service_type_key}`;

const propertiesOf = (store: Store, { account_id, address_ids }: Proposal): Stored<Address>[] =>
  address_ids.flatMap((id) => store.get(addresses, account_id, id) ?? []);

/**
 * The pro's present offers that end once this proposal is accepted. Leaves out services without a price if the pro has
 * no jobs at the property: each private pro has such services from the start, and nobody misses them.
 */
function formerOffers(store: Store, proposal: Stored<Proposal>) {
  const key = serviceKeyOf(store, proposal);
  const hasWorkAt = (address_id: number) =>
    store
      .where(jobPros, proposal.account_id, 'address_id', address_id)
      .some(({ homekeeper_id }) => homekeeper_id === proposal.homekeeper_id);
  const offers = proposal.address_ids
    .flatMap((address_id) => findTeamService(store, proposal.account_id, { address_id, key }) ?? [])
    .filter(({ proposal_id }) => proposal_id !== proposal.id)
    .filter(({ price, address_id }) => price !== null || hasWorkAt(address_id))
    .map(({ name: service_name, price }) => ({ service_name, price }));
  return [...new Map(offers.map((offer) => [Object.values(offer).join(), offer])).values()];
}

/**
 * From now on the pro can be booked for this service and price, at each property of the proposal. A second call
 * changes nothing: the application repeats it if the first answer was lost.
 */
export function acceptProposal(store: Store, proposal: Stored<Proposal>): void {
  if (proposal.status === 'accepted') return;
  const { account_id: account, homekeeper_id, service_type_key, service_name: name, price } = proposal;
  const key = serviceKeyOf(store, proposal);
  const terms = { name, price, proposal_id: proposal.id };
  store.transaction(() => {
    for (const { id: address_id } of propertiesOf(store, proposal)) {
      const list = { address_id, service_type_id: findService(service_type_key).category.id };
      addToList(store, account, list, senderOf(store, proposal));
      const row = findTeamService(store, account, { address_id, key });
      if (row?.proposal_id) endProposalAt(store, account, row.proposal_id, address_id);
      const service = { ...list, homekeeper_id, key, service_type_key, auto_pay_limit: null };
      if (row) store.update(teamServices, account, row.id, terms);
      else store.create(teamServices, account, { ...service, ...terms });
    }
    store.update(proposals, account, proposal.id, { status: 'accepted' });
  });
}

/** Ends an older proposal at a property, where a pro has only one price for a service. */
function endProposalAt(store: Store, account: number, proposal: number, property: number): void {
  store.update(proposals, account, proposal, ({ address_ids }) => ({
    address_ids: address_ids.filter((id) => id !== property),
  }));
}

export function rejectProposal(store: Store, { id, account_id, status }: Stored<Proposal>): void {
  if (status === 'accepted') fail(422, 'This proposal was already accepted.');
  store.update(proposals, account_id, id, { status: 'rejected' });
}

const showStreet = ({ address1, address2, zip }: Address): OfferedPlace => ({
  address: address1,
  unit: address2,
  zip,
});

/** A proposal as anybody with its link sees it. */
export function showPublicProposal(store: Store, proposal: Stored<Proposal>): PublicProposal {
  const { uuid, created_at, description, service_name, price } = proposal;
  const { id, name, email, phone } = senderOf(store, proposal);
  const client = ownerOf(store, proposal.account_id);
  const properties = propertiesOf(store, proposal);
  return {
    uuid,
    created_at,
    description,
    team: { owner: { id, name, email, phone } },
    customer: {
      name: fullName(client),
      email: client.email,
      address_ids: properties.map((property) => property.id),
      addresses: properties.map((one): OfferedPlace => ({
        ...showStreet(one),
        address_name: one.address_name,
      })),
    },
    service_details: { service_name, price, team_service_key: serviceKeyOf(store, proposal) },
    takes_place_of: formerOffers(store, proposal),
  };
}

/** A proposal for the account's lists. */
export function showProposal(proposal: Proposal, session: Session): AccountProposal {
  const { store } = session;
  const { uuid, created_at, description, status, service_name, price } = proposal;
  const { id, first_name, last_name, email, phone } = senderOf(store, proposal);
  return {
    uuid,
    created_at,
    description,
    status: status === 'accepted' ? status : 'pending',
    team: { owner: { id, first_name, last_name, email, phone } },
    proposable: {
      team_service: { name: service_name, key: serviceKeyOf(store, proposal) },
      client_price: price,
    },
    addresses: proposal.address_ids.flatMap((id) => session.get(addresses, id) ?? []).map(showStreet),
    customer: { email: ownerOf(store, proposal.account_id).email },
  };
}
