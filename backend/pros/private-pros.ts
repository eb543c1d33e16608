import { fail } from '../http.ts';
import { pros, prosOfAccount, teams, type Pro } from '../records/pro.ts';
import type { Store, Stored } from '../store.ts';
import { addToList } from './lists.ts';

/** A pro who can be reached by e-mail, by phone or both. */
export interface Contact {
  name: string;
  email: string | null;
  phone: string | null;
}

export interface NewPro extends Contact {
  address_ids: number[];
  service_type_ids: number[];
}

/** Adds a private pro to the lists of these properties and categories. The pro is pending until they sign up. */
export function createPro(store: Store, account: number, newPro: NewPro): Stored<Pro> {
  return store.transaction(() => {
    checkEmailIsFree(store, account, newPro.email);
    const pro = store.create(pros, account, {
      ...detailsOf(newPro),
      state: 'pending',
      is_private: true,
      main_team_id: store.create(teams, account, { url_suffix: null }).id,
    });
    for (const address_id of newPro.address_ids) {
      for (const service_type_id of newPro.service_type_ids) {
        addToList(store, account, { address_id, service_type_id }, pro);
      }
    }
    return pro;
  });
}

export function changeContact(
  store: Store,
  account: number,
  pro: Stored<Pro>,
  contact: Contact,
): Stored<Pro> {
  if (!pro.is_private || pro.state !== 'pending') {
    fail(422, 'This pro has signed up, so only they can change their contact details.');
  }
  checkEmailIsFree(store, account, contact.email, pro);
  return store.update(pros, account, pro.id, detailsOf(contact)) ?? pro;
}

function detailsOf({ name, email, phone }: Contact) {
  const [first_name = '', ...rest] = name.split(/\s+/);
  return { name, first_name, last_name: rest.join(' '), team_name: name, email, phone };
}

function checkEmailIsFree(store: Store, account: number, email: string | null, except?: Stored<Pro>): void {
  if (!email) return;
  const isTaken = prosOfAccount(store, account).some(
    (pro) => pro.id !== except?.id && pro.email?.toLowerCase() === email.toLowerCase(),
  );
  if (isTaken) fail(422, 'You already have a pro with this email.');
}
