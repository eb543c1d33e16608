/*
 * Lists the proposals for the properties a signed-in user sees, if wanted only those from one
 * team. Each stored proposal is joined with its pro, its addresses and the account's owner, and
 * reshaped into the nested form that the application reads.
 */
import { z } from 'zod';
import { id, type App } from '../http.ts';
import { query } from '../query.ts';
import { ownerOf } from '../records/account.ts';
import { addresses, type Address } from '../records/address.ts';
import { findPro } from '../records/pro.ts';
import { proposals, type Proposal } from '../records/proposal.ts';
import { sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

export default function (app: App): void {
  app.get('/api/v1/customer/proposals', (c) => {
    const session = signedIn(c);
    const { team_id } = query(c, z.object({ team_id: id.optional() }));
    // One visible property is enough for a proposal to be listed. With a `team_id`, a proposal
    // whose pro can't be found drops out, since its team is undefined.
    const wanted = session
      .list(proposals)
      .filter(({ address_ids }) => address_ids.some((property) => session.properties.has(property)))
      .filter((proposal) => !team_id || senderOf(session, proposal)?.main_team_id === team_id);
    return sendList(c, session, wanted, { parameters: ['status'], view: showProposal });
  });
}

/**
 * Renames the address lines to `address` and `unit`, the names used in a proposal.
 */
const showStreet = ({ address1, address2, zip }: Address) => ({ address: address1, unit: address2, zip });

const senderOf = ({ store, account }: Session, { homekeeper_id }: Proposal) =>
  findPro(store, account.id, homekeeper_id);

function showProposal(proposal: Stored<Proposal>, session: Session) {
  const { uuid, created_at, description, status, service_name, service_type_key, price } = proposal;
  // A pro who can't be found leaves these values undefined, so one such proposal doesn't break the
  // whole list.
  const { id, first_name, last_name, email, phone, main_team_id } = senderOf(session, proposal) ?? {};
  // Addresses the session can't get are skipped, so a proposal for three properties may show two.
  // The customer's email is that of the account's owner, not of the user who is signed in.
  return {
    uuid,
    created_at,
    description,
    status,
    team: { owner: { id, first_name, last_name, email, phone } },
    proposable: {
      team_service: { name: service_name, key: `${main_team_id}.${service_type_key}` },
      client_price: price,
    },
    addresses: proposal.address_ids
      .flatMap((property) => session.get(addresses, property) ?? [])
      .map(showStreet),
    customer: { email: ownerOf(session.store, session.account.id).email },
  };
}
