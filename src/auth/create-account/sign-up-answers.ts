import type { AccountType } from '~/models/account-type';
import type { FlowType } from '../first-property/flows';

export type SignUpFlow = Exclude<FlowType, 'employee'>;
export type OwnerType = 'own' | 'manage' | 'live_in_rental' | 'other';

export interface SignUpAnswers {
  language: string;
  firstName: string;
  lastName: string;
  email: string;
  password: string;
  /** Empty in the flows for companies, developers and maintenance. */
  type: 'regular' | 'rental' | 'company' | '';
  /** The next three fields are only for a rental. */
  ownerType: OwnerType | '';
  numberOfProperties: string;
  accountName: string;
}

type Use = Pick<SignUpAnswers, 'type' | 'ownerType'>;

/** People who just live in a rental get an account for a home. */
export function accountTypeOf(flow: SignUpFlow, { type, ownerType }: Use): AccountType {
  if (type === 'rental' && ownerType === 'live_in_rental') return 'regular';
  return type || (flow === 'company' ? 'company' : 'regular');
}

/** The flow that follows the sign-up. People who came by a pro's link stay in that pro's flow. */
export function nextFlowOf(flow: SignUpFlow, use: Use): SignUpFlow {
  if (flow === 'private') return flow;
  if (accountTypeOf(flow, use) === 'rental') return 'rental';
  return flow === 'company' || flow === 'rental' ? 'normal' : flow;
}
