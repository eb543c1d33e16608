import { fail } from '../http.ts';
import { kind, platform, type Store, type Stored } from '../store.ts';

/** A person who does jobs. The account has added private pros itself, and the platform brings all others. */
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

/** Finds private pros of the account, and pros of the platform. */
export const findPro = (store: Store, account: number, id: number): Stored<Pro> | undefined =>
  store.get(pros, account, id) ?? store.get(pros, platform, id);

/** Calls to pros of the platform go through this number, because their own is never shown. */
const maskedNumber = '+18005550199';

export const phoneNumbersOf = ({ is_private, phone }: Pro) =>
  is_private ? { phone, masked_phone_number: phone } : { phone: null, masked_phone_number: maskedNumber };

/** The business of a pro, even if it is only one person. Bills, payments and settings belong to the team. */
export interface Team {
  /** The end of the address of the team's public page. */
  url_suffix: string | null;
}

export const teams = kind<Team>('team');

/** A pro of the platform who also belongs to the account now. */
export const joinedPros = kind<{ homekeeper_id: number }>('joined-pro');

/** The account's private pros, then the platform pros who belong to the account. */
export const prosOfAccount = (store: Store, account: number): Stored<Pro>[] => [
  ...store.list(pros, account),
  ...store
    .list(joinedPros, account)
    .flatMap(({ homekeeper_id }) => store.get(pros, platform, homekeeper_id) ?? []),
];

export const proOfTeam = (store: Store, account: number, team: number): Stored<Pro> | undefined =>
  prosOfAccount(store, account).find((pro) => pro.main_team_id === team);

/** The account doesn't want this pro any more, at any property. */
export const proBlocks = kind<{ homekeeper_id: number }>('pro-block');

export const isBlocked = (store: Store, account: number, pro: number): boolean =>
  store.list(proBlocks, account).some((block) => block.homekeeper_id === pro);

export function refuseBlocked(store: Store, account: number, pro: Stored<Pro>): void {
  if (isBlocked(store, account, pro.id)) fail(422, `${pro.name} is blocked. Please unblock them first.`);
}
