import { fail, type Call } from './http.ts';
import { accounts, ownerOf, users, type Account, type Role, type User } from './records/account.ts';
import { addresses, formerAddresses } from './records/address.ts';
import { apiKeys } from './records/api-key.ts';
import { conciergeItems, isChat, type ConciergeItem } from './records/concierge-item.ts';
import { groupMembers, groups, type GroupMember } from './records/group.ts';
import { bookings } from './records/booking.ts';
import { chatRooms } from './records/chat-room.ts';
import { invoices } from './records/invoice.ts';
import { jobMedias } from './records/job-media.ts';
import { jobPros } from './records/job-pro.ts';
import { jobRooms, jobToDos } from './records/job-to-do.ts';
import { jobs } from './records/job.ts';
import { notifications } from './records/notification.ts';
import { parkingRequests } from './records/parking-request.ts';
import { paymentMethods, type PaymentMethod } from './records/payment-method.ts';
import { photoNotes } from './records/photo-note.ts';
import { proPriorities } from './records/pro-priority.ts';
import { platform, type Kind, type Reader, type Store, type Stored } from './store.ts';
import { findToken } from './tokens.ts';

interface Holder {
  account_id: number;
  user_id: number | null;
}

/** The records of past jobs and bills, and of what was said or done about them later. */
const history = new Set(
  [
    jobs,
    bookings,
    jobPros,
    jobRooms,
    jobToDos,
    jobMedias,
    photoNotes,
    parkingRequests,
    chatRooms,
    conciergeItems,
    invoices,
    notifications,
  ].map(({ name }) => name),
);

/** The person behind a request, and what they may see. */
export class Session implements Reader {
  readonly store: Store;
  readonly token: string;
  readonly user: Stored<User>;
  readonly account: Stored<Account>;
  #properties: Set<number> | undefined;
  #former: Set<number> | undefined;
  #groups: Set<number> | undefined;
  #pros: Set<number | null> | undefined;
  readonly #lists = new Map<string, Stored<object>[]>();
  readonly #byProperty = new Map<string, Map<unknown, Stored<object>[]>>();

  constructor(store: Store, token: string, found: Holder | undefined = findToken(store, token)) {
    if (!found) fail(401, 'The access token is invalid');
    const user = found.user_id && store.get(users, found.account_id, found.user_id);
    const account = store.get(accounts, platform, found.account_id);
    if (!user || !account) fail(403, 'Please sign in first.');
    this.store = store;
    this.token = token;
    this.user = user;
    this.account = account;
  }

  /** Lets the call fail unless the user has one of these roles. */
  only(...roles: Role[]): void {
    if (!roles.includes(this.user.role)) fail(403, 'Your role does not allow this.');
  }

  /** The account's properties, or for a group manager those of their groups. */
  get properties(): Set<number> {
    return (this.#properties ??= new Set(this.#readProperties()));
  }

  #readProperties(): number[] {
    const all = this.store.ids(addresses, this.account.id);
    if (this.user.role !== 'member') return all;
    const managed = new Set(this.list(groups).flatMap((group) => group.address_ids));
    return all.filter((id) => managed.has(id));
  }

  /** Past jobs and their bills stay visible after their property is deleted, but not to group managers. */
  #isHistory(kind: Kind<never>, record: object): boolean {
    if (this.user.role === 'member' || !history.has(kind.name) || !('address_id' in record)) return false;
    this.#former ??= new Set(
      this.store.list(formerAddresses, this.account.id).map(({ address_id }) => address_id),
    );
    return this.#former.has(Number(record.address_id));
  }

  /** Group managers see the groups that they are in, but none above or below. */
  seesGroup(id: number): boolean {
    if (this.user.role !== 'member') return true;
    this.#groups ??= new Set(
      this.store
        .list(groupMembers, this.account.id)
        .filter((member) => member.customer_member_id === this.user.id)
        .map((member) => member.customer_account_team_id),
    );
    return this.#groups.has(id);
  }

  /** Group managers see the pros who are on their properties' lists or have worked there. */
  seesPro(id: number): boolean {
    if (this.user.role !== 'member') return true;
    this.#pros ??= new Set(
      [...this.list(proPriorities), ...this.list(jobPros)].map(({ homekeeper_id }) => homekeeper_id),
    );
    return this.#pros.has(id);
  }

  /**
   * If a record belongs to a property, the user must see that property. Group managers see no record whose property is
   * null.
   */
  sees(record: object): boolean {
    const property = 'address_id' in record ? record.address_id : undefined;
    if (property === undefined) return true;
    return property === null ? this.user.role !== 'member' : this.properties.has(Number(property));
  }

  /**
   * The records of this kind that the user sees. They are read once in a request, because code asks for them again and
   * again.
   */
  list<T extends object>(kind: Kind<T>): readonly Stored<T>[] {
    let records = this.#lists.get(kind.name) as Stored<T>[] | undefined;
    if (!records) {
      records = this.store.list(kind, this.account.id).filter((record) => this.shows(kind, record));
      this.#lists.set(kind.name, records);
    }
    return records;
  }

  get<T extends object>(kind: Kind<T>, id: number): Stored<T> | undefined {
    const record = this.store.get(kind, this.account.id, id);
    return record && this.shows(kind, record) ? record : undefined;
  }

  /** Whether `list` contains this record of the account. */
  shows<T extends object>(kind: Kind<T>, record: Stored<T>): boolean {
    switch (kind.name) {
      case addresses.name:
        return this.properties.has(record.id);
      case groups.name:
        return this.seesGroup(record.id);
      case groupMembers.name:
        return this.seesGroup((record as object as GroupMember).customer_account_team_id);
      case conciergeItems.name: {
        const item = record as object as ConciergeItem;
        if (item.user_id === this.user.id) return true;
        return !isChat(item) && (this.sees(item) || this.#isHistory(kind, item));
      }
      case paymentMethods.name:
        return [undefined, this.user.id].includes((record as object as PaymentMethod).user_id);
      default:
        return this.sees(record) || this.#isHistory(kind, record);
    }
  }

  /** The records of one property. */
  at<T extends { address_id?: number | null | undefined }>(
    property: number,
    kind: Kind<T>,
  ): readonly Stored<T>[] {
    let records = this.#byProperty.get(kind.name) as Map<unknown, Stored<T>[]> | undefined;
    if (!records) {
      records = Map.groupBy(this.list(kind), (record) => record.address_id);
      this.#byProperty.set(kind.name, records);
    }
    return records.get(property) ?? [];
  }
}

export function bearer(c: Call): string | undefined {
  return /^bearer (.+)$/i.exec(c.req.header('Authorization') ?? '')?.[1];
}

/** The session of the signed-in user. Without a sign-in, the call fails. */
export function signedIn(c: Call): Session {
  const token = bearer(c);
  if (!token) fail(403, 'Please sign in first.');
  return new Session(c.var.store, token, holderOf(c));
}

/** The holder of the request's token or API key. */
export function holderOf(c: Call): Holder | undefined {
  const token = bearer(c);
  const { store } = c.var;
  return token ? (findToken(store, token) ?? holderOfKey(store, token)) : undefined;
}

/** An API key acts for the account's owner, within the limits in `key-requests.ts`. */
function holderOfKey(store: Store, token: string): Holder | undefined {
  const key = store.find(apiKeys, token);
  return key && { account_id: key.account_id, user_id: ownerOf(store, key.account_id).id };
}

/** Like `signedIn`, but only for the owner and admins. */
export function signedInAsAdmin(c: Call): Session {
  const session = signedIn(c);
  session.only('owner', 'admin');
  return session;
}
