import { now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { accounts, fullName, ownerOf } from '../records/account.ts';
import { campaigns, type Campaign } from '../records/employee.ts';
import { platform, type Stored } from '../store.ts';
import { issueToken } from '../tokens.ts';
import { sendMail } from './mails.ts';

/** Gives credit, like the concierge: `giveCredit(backEnd, account, { amount: 2500, reason: 'other' })`. */
export { addCredit as giveCredit } from '../money/ledger.ts';

/** Starts a campaign that was agreed with an employer. Employers can't send credit without one. */
export const startCampaign = ({ store }: BackEnd, employer: number, campaign: Campaign): Stored<Campaign> =>
  store.create(campaigns, employer, campaign);

/** Cancels the plan because of a failed payment, until the account subscribes again. */
export function suspendAccount({ store }: BackEnd, account: number): void {
  store.update(accounts, platform, account, { suspended_at: now() });
}

interface Quote {
  /** By default the owner's name. */
  name?: string;
  plan: string;
  plan_cost: string;
  plan_cost_description: string;
  onboarding_costs: string;
  deadline: string;
  /** With "false", the page leaves out the responsibilities of both sides. */
  r?: string;
}

/** Mails the owner a quote. Returns the link in the mail, which signs them in once. */
export function mailQuoteLink(
  { store, address }: BackEnd & { address: string },
  account: number,
  quote: Quote,
): string {
  const owner = ownerOf(store, account);
  const values = { name: fullName(owner), ...quote, token: issueToken(store, 'quote', owner) };
  const link = `${address}/payment?${new URLSearchParams(values).toString().replaceAll('+', '%20')}`;
  sendMail(store, owner.email, 'Your quote for VESK', `Read and accept your quote: ${link}`);
  return link;
}
