import type { ConciergeItem } from '~/models/concierge-item';

const actionableDisputeTypes = [
  'dispute.customer_dispute_counter_answer',
  'dispute.cleaning.customer.counter_proposal',
  'dispute.cleaning.customer.opened',
];

export const waitsForCustomer = ({ type }: ConciergeItem): boolean => actionableDisputeTypes.includes(type);

export const waitsForPro = ({ type }: ConciergeItem): boolean =>
  type === 'dispute.customer_dispute_initiated';
