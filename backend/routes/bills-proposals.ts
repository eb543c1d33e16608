/*
 * Serves proposals to the customers who are asked to approve them, and client hubs by their link.
 * A signed-in user gets a list filtered by validity, by the properties the user sees and, if
 * wanted, by team. Whoever follows a link needs no session: the uuid leads to the proposal, which
 * is checked for validity again before it is shown, accepted or rejected.
 */
import { z } from 'zod';
import { showClientHub } from '../bills/client-hub.ts';
import {
  acceptProposal,
  rejectProposal,
  senderOf,
  showProposal,
  showPublicProposal,
} from '../bills/proposals.ts';
import { fail, id, type App, type Call } from '../http.ts';
import { query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { clientHubs } from '../records/client-hub.ts';
import { isValid, proposals, type Proposal } from '../records/proposal.ts';
import { sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const publicPath = '/api/v1/vesk-website/proposals/:uuid';

export default function (app: App): void {
  app.get('/api/v1/customer/proposals', (c) => {
    const session = signedIn(c);
    const { team_id } = query(c, z.object({ team_id: id.optional() }));
    const wanted = session
      .list(proposals)
      .filter((proposal) => isValid(session.store, proposal))
      .filter((proposal) => concerns(session, proposal))
      .filter((proposal) => !team_id || senderOf(session.store, proposal).main_team_id === team_id);
    return sendList(c, session, wanted, { parameters: ['status'], view: showProposal });
  });

  app.get(publicPath, (c) => c.json(showPublicProposal(c.var.store, linkedProposal(c))));

  app.put(`${publicPath}/accept`, (c) => {
    // `linkedProposal` runs first, so a proposal that is no longer valid ends in a 404 and isn't
    // accepted.
    acceptProposal(c.var.store, linkedProposal(c));
    return c.json({});
  });

  app.put(`${publicPath}/reject`, (c) => {
    rejectProposal(c.var.store, linkedProposal(c));
    return c.json({});
  });

  app.get('/api/v1/vesk-website/client-hubs/:uuid', (c) => {
    const { store } = c.var;
    const hub = store.find(clientHubs, c.req.param('uuid')) ?? fail(404, 'This client hub does not exist.');
    return c.json(showClientHub(store, hub));
  });
}

/**
 * Whether the user sees a proposal. An answer counts for all its properties, so an open proposal is only for people who
 * see them all.
 */
function concerns(session: Session, { address_ids, status }: Proposal): boolean {
  const isSeen = (property: number) => session.properties.has(property);
  // Once answered, a proposal is only a record, so seeing one of its properties is enough.
  if (status !== 'pending') return address_ids.some(isSeen);
  // A property that the store no longer has doesn't hide the proposal. Someone who sees properties
  // 1 and 2 of 1, 2 and 3 gets the proposal if 3 was removed, but not while 3 exists.
  return address_ids.every((id) => isSeen(id) || !session.store.get(addresses, session.account.id, id));
}

function linkedProposal(c: Call) {
  const proposal = c.var.store.find(proposals, c.req.param('uuid') ?? '');
  // An unknown uuid and an outdated proposal get the same answer.
  return proposal && isValid(c.var.store, proposal) ? proposal : fail(404, 'Proposal No Longer Valid');
}
