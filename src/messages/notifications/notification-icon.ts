import type { Notification } from '../notification';
import { isFromConcierge } from '../shared/notification-target';
import {
  type NotificationKey,
  REMINDER_KEYS,
  UNASSIGNED_KEYS,
  UNASSIGNED_SUCCESS_KEYS,
} from './notification-definitions';

/** The types that show each picture of "assets/img/notifications/". */
const TYPES_BY_PICTURE: Record<string, NotificationKey[]> = {
  'alert-notification': [
    'homekeeper-no-show-v1',
    'change-performance-client-refuses-service',
    'email-warning-v1',
  ],
  'cant-find-home-notification': ['change-performance-cant-find-home-v2', 'change-performance-no-access-v2'],
  dispute: ['dispute.cleaning.customer.opened'],
  'dispute-lost': [
    'dispute.cleaning.customer.lost',
    'customers.disputes.homekeeper_won',
    'customers.disputes.both_lost',
  ],
  'dispute-response': ['dispute.cleaning.customer.counter_proposal'],
  'dispute-won': [
    'dispute.cleaning.customer.won',
    'customers.disputes.client_won',
    'customers.disputes.both_won',
  ],
  'feedback-followup': [
    'feedback-bad-cleaning',
    'feedback-ask-for-more-details',
    'feedback-you-can-book-more-time',
  ],
  'integration-removed-notification': [
    'customer.guest_reservation_addresses_were_removed_from_the_source',
    'customer.guest_reservation_source_deactivated',
  ],
  'invoice-paid': [
    'homekeeper-to-customer-invoice',
    'homekeeper-to-customer-invoice-auto-paid',
    'send-customer-invoice-from-homekeeper',
  ],
  'job-canceled': [
    'customers.cleanings.cancel_cleaning',
    'homekeeper-to-customer-availability-request-rejected',
    'customer-to-homekeeper-availability-request-rejected',
  ],
  'job-completed': ['customers.cleaning_certificate', 'client-cleaning-certificate-v3'],
  'job-rescheduled': ['customers.cleanings.reschedule_plan', 'customers.cleanings.reschedule_cleaning'],
  'job-scheduled': [
    'customer.job_request_created',
    'customers.cleanings.new_opc',
    'customers.cleanings.first_booking',
    'customer-cleaning-confirmation-v1',
    'homekeeper-to-customer-availability-request-accepted',
    'customer-to-homekeeper-availability-request-accepted',
  ],
  'job-soon': REMINDER_KEYS,
  'parking-reimbursement-request': ['customers.cleanings.parking_reimbursement_initiated'],
  'properties-updated-notification': ['customer.guest_reservation_addresses_were_updated_in_the_source'],
  'propose-times': [
    'homekeeper-to-customer-availability-request-countered',
    'customer-to-homekeeper-availability-request-countered',
    'customer-to-homekeeper-availability-request-initiated',
    'customer-to-homekeeper-availability-request-initiated-no-job',
    'customer.proposal_was_created',
  ],
  'question-circle': ['customer-to-homekeeper-lost-item-flow', 'homekeeper-to-customer-lost-item-flow'],
  'sync-failed': [
    'guest-reservation-source-addresses-sync-failed',
    'customer.guest_reservation_source_has_been_paused',
  ],
  unassigned: UNASSIGNED_KEYS,
  'unassigned-success': UNASSIGNED_SUCCESS_KEYS,
  'user-added': ['customer.homekeeper_added_you_as_private_client', 'customer.proposal_was_accepted'],
  'welcome-notification': ['customer.referral-code-skip-password', 'email-verification-v1'],
};

const ICONS = new Map<string, string>(
  Object.entries(TYPES_BY_PICTURE).flatMap(([picture, keys]) =>
    keys.map((key) => [key, `assets/img/notifications/${picture}.svg`] as const),
  ),
);

export function getIcon(notification: Notification): string {
  const { template_key, page_data } = notification;
  if (isFromConcierge(page_data.data)) return 'assets/img/concierge.svg';
  if (template_key === 'customer.chat.message_received' && page_data.name === 'no_page')
    return 'assets/img/information-blue.svg';
  return ICONS.get(template_key) ?? 'assets/img/message.svg';
}
