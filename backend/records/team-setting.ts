import { kind, type Store } from '../store.ts';

/** What the account has settled for one pro's team. */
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
