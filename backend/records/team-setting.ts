import { kind, type Store } from '../store.ts';

/** The account's settings for the team of one pro. */
export interface TeamSetting {
  account_id: number;
  team_id: number;
  key: 'max_scheduled_jobs_per_day' | 'payment.autopay' | 'payment.autopay_limit';
  value: string;
}

const nameOf = ({ account_id, team_id, key }: Omit<TeamSetting, 'value'>) =>
  `${account_id}:${team_id}:${key}`;

export const teamSettings = kind<TeamSetting>('team-setting', nameOf);

/** How many jobs the team may get on one day. */
export function dailyLimit(store: Store, account_id: number, team_id: number): number {
  const setting = store.find(
    teamSettings,
    nameOf({ account_id, team_id, key: 'max_scheduled_jobs_per_day' }),
  );
  const limit = Number(setting?.value ?? -1);
  return limit < 0 ? Infinity : limit;
}

/**
 * The team's bills up to this amount, in cents, are paid automatically. 0 if autopay was switched off. Otherwise, the
 * service's limit at the property comes first, even if autopay was never switched on.
 */
export function autopayLimit(
  store: Store,
  account_id: number,
  team_id: number,
  serviceLimit: number | null | undefined,
): number {
  const valueOf = (key: TeamSetting['key']) =>
    store.find(teamSettings, nameOf({ account_id, team_id, key }))?.value;
  const isOn = valueOf('payment.autopay');
  if (isOn === 'false') return 0;
  return serviceLimit ?? (isOn ? Number(valueOf('payment.autopay_limit') ?? Infinity) : 0);
}
