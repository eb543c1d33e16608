import { Pipe, type PipeTransform } from '@angular/core';

const PENDING = 'assets/img/yellow-pending.svg';
const ALERT = 'assets/img/yellow-alert.svg';
const DONE = 'assets/img/checkmark.svg';

const IMAGES: Record<string, string> = {
  'dispute.customer_dispute_initiated': PENDING,
  'dispute.cleaning.customer.opened': PENDING,
  'dispute.customer_dispute_won': DONE,
  'dispute.customer_dispute_lost': DONE,
  'dispute.cleaning.customer.won': DONE,
  'dispute.cleaning.customer.lost': DONE,
};

/** The picture of a step of a dispute; nothing for events that belong to no dispute. */
@Pipe({ name: 'disputeIcon' })
export class DisputeIconPipe implements PipeTransform {
  transform(event: string | null | undefined): string | undefined {
    if (!event?.startsWith('dispute.')) return undefined;
    return IMAGES[event] ?? ALERT;
  }
}
