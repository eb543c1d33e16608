import { fail } from '../http.ts';
import { kind, platform, type Store, type Stored } from '../store.ts';

/** Somebody who does jobs. Private pros were added by the account, the others come through the platform. */
export interface Pro {
  name: string;
  first_name: string;
  last_name: string;
  email: string | null;
  phone: string | null;
  state: 'active' | 'pending';
  is_private: boolean;
  main_team_id: number;
  team_name: string;
}

export const pros = kind<Pro>('pro');

/** One of the account's pros, or one of the platform's. */
export const findPro = (store: Store, account: number, id: number): Stored<Pro> | undefined =>
  store.get(pros, account, id) ?? store.get(pros, platform, id);

/** Calls to the platform's pros go through this number; their own is never given out. */
const maskedNumber = '+18005550199';

export const phoneNumbersOf = ({ is_private, phone }: Pro) =>
  is_private ? { phone, masked_phone_number: phone } : { phone: null, masked_phone_number: maskedNumber };

/** The business of a pro, even when it is one person. Bills, payments and settings belong to it. */
export interface Team {
  /** The end of the address of its public page. */
  url_suffix: string | null;
}

export const teams = kind<Team>('team');

/** One of the platform's pros who has become one of the account's. */
export const joinedPros = kind<{ homekeeper_id: number }>('joined-pro');

/** The account's own pros, then those of the platform who have joined them. */
export const prosOfAccount = (store: Store, account: number): Stored<Pro>[] => [
  ...store.list(pros, account),
  ...store
    .list(joinedPros, account)
    .flatMap(({ homekeeper_id }) => store.get(pros, platform, homekeeper_id) ?? []),
];

export const proOfTeam = (store: Store, account: number, team: number): Stored<Pro> | undefined =>
  prosOfAccount(store, account).find((pro) => pro.main_team_id === team);

/** The account wants no more of this pro, at any property. */
export const proBlocks = kind<{ homekeeper_id: number }>('pro-block');

export const isBlocked = (store: Store, account: number, pro: number): boolean =>
  store.list(proBlocks, account).some((block) => block.homekeeper_id === pro);

export function refuseBlocked(store: Store, account: number, pro: Stored<Pro>): void {
  if (isBlocked(store, account, pro.id)) fail(422, `${pro.name} is blocked. Please unblock them first.`);
}
