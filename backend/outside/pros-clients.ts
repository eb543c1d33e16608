import { randomUUID } from 'node:crypto';
import { fail, type BackEnd } from '../http.ts';
import { addProperty } from '../pros/first-lists.ts';
import { createPro, type Contact } from '../pros/private-pros.ts';
import { createAccount, users, worksForAnother, type User } from '../records/account.ts';
import type { Address } from '../records/address.ts';
import { clientHubs } from '../records/client-hub.ts';
import { pros } from '../records/pro.ts';
import { findService } from '../records/service.ts';
import { sendMail } from './mails.ts';

const cleaning = findService('regular_cleaning.one_hour').category;

interface NewClient {
  pro: Contact & { team_name: string };
  client: Pick<User, 'first_name' | 'last_name' | 'email'>;
  /** Where the pro works for this client. */
  properties: Address[];
}

/**
 * Adds a pro's client, and mails them the link to their hub. If they have an account, it gets the pro and the
 * properties. Otherwise they get one without a sign-in, which becomes theirs when they sign up with this email or
 * through a mailed link.
 */
export function addClient(backEnd: BackEnd & { address?: string }, { pro, client, properties }: NewClient) {
  const { store } = backEnd;
  return store.transaction(() => {
    const known = store.find(users, client.email.toLowerCase());
    if (known && worksForAnother(store, known)) {
      fail(422, "This email signs in to somebody else's account. Please enter the client's own.");
    }
    const { account_id } = known ?? createAccount(store, { ...client, password: null, is_unclaimed: true });
    const address_ids = properties.map((property) => addProperty(store, account_id, property).id);
    const { id } = createPro(store, account_id, { ...pro, address_ids, service_type_ids: [cleaning.id] });
    store.update(pros, account_id, id, { state: 'active', team_name: pro.team_name });
    const hub = store.create(clientHubs, account_id, { uuid: randomUUID(), account_id, homekeeper_id: id });
    sendMail(
      store,
      client.email,
      `${pro.team_name} added you as a client`,
      `Your bills, proposals and jobs: ${backEnd.address ?? ''}/client/${hub.uuid}`,
    );
    return { account_id, homekeeper_id: id, address_ids, hub_uuid: hub.uuid };
  });
}
