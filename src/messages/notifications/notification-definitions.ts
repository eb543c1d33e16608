/** A type of notification of the back end. */
export interface NotificationDefinition {
  /** What a notification carries as its `template_key`. */
  notification_key: NotificationKey;
  notification_title: string;
  /** A template that the back end fills. */
  email_template_subject: string;
}

export type NotificationKey = (typeof NAMED_KEYS)[number] | `customers.sa.${string}`;

const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => from + index);

export const UNASSIGNED_KEYS = [
  '',
  2,
  4,
  6,
  8,
  10,
  12,
  14,
  16,
  18,
  20,
  22,
  23,
  25,
  26,
  28,
  29,
  31,
  32,
  34,
  35,
  37,
  38,
  40,
  41,
  43,
  44,
  46,
  49,
  51,
  52,
  54,
  55,
  57,
  58,
  60,
  61,
  63,
  64,
  66,
  67,
  69,
  70,
  72,
  75,
  77,
  78,
  80,
  82,
  84,
  86,
  88,
  90,
  92,
  94,
  95,
  96,
  ...range(98, 140),
].map((step): NotificationKey => `customers.sa.unassigned.${step}`);

export const UNASSIGNED_SUCCESS_KEYS = range(1, 36).map(
  (step): NotificationKey => `customers.sa.unassigned_success.${step}`,
);

export const REMINDER_KEYS: NotificationKey[] = [
  'customer-cleaning-reminder-without-instruction',
  'customer-cleaning-reminder-to-dos-off',
  'customer-cleaning-reminder-with-instruction-v2',
  'private-customer-cleaning-reminders',
];

// Not translated: the back end's names for its types.
const NAMED_KEYS = [
  // Customer bookings and jobs
  'customer.job_request_created',
  'customers.cleanings.new_opc',
  'customers.cleanings.first_booking',
  'customers.cleanings.reschedule_plan',
  'customers.cleanings.reschedule_cleaning',
  'customers.cleanings.cancel_cleaning',
  'customers.cleanings.parking_reimbursement_initiated',
  'customers.cleaning_certificate',
  'client-cleaning-certificate-v3',
  'customer-cleaning-confirmation-v1',
  'customer-cleaning-reminder-without-instruction',
  'customer-cleaning-reminder-to-dos-off',
  'customer-cleaning-reminder-with-instruction-v2',
  'private-customer-cleaning-reminders',
  'homekeeper-no-show-v1',
  'change-performance-cant-find-home-v2',
  'change-performance-client-refuses-service',
  'change-performance-no-access-v2',
  // Rescheduling requests
  'homekeeper-to-customer-availability-request-accepted',
  'homekeeper-to-customer-availability-request-countered',
  'homekeeper-to-customer-availability-request-rejected',
  'customer-to-homekeeper-availability-request-accepted',
  'customer-to-homekeeper-availability-request-countered',
  'customer-to-homekeeper-availability-request-initiated',
  'customer-to-homekeeper-availability-request-initiated-no-job',
  'customer-to-homekeeper-availability-request-rejected',
  // Disputes
  'dispute.cleaning.customer.opened',
  'dispute.cleaning.customer.counter_proposal',
  'dispute.cleaning.customer.won',
  'dispute.cleaning.customer.lost',
  'dispute.cleaning.homekeeper.opened',
  'dispute.cleaning.homekeeper.counter_proposal',
  'dispute.cleaning.homekeeper.won',
  'dispute.cleaning.homekeeper.lost',
  'customers.disputes.client_won',
  'customers.disputes.both_won',
  'customers.disputes.homekeeper_won',
  'customers.disputes.both_lost',
  'homekeepers.disputes.new_dispute',
  'homekeepers.disputes.homekeeper_won',
  'homekeepers.disputes.both_won',
  'homekeepers.disputes.client_won',
  'homekeepers.disputes.both_lost',
  // Bills, payments and proposals
  'homekeeper-to-customer-invoice',
  'homekeeper-to-customer-invoice-auto-paid',
  'send-customer-invoice-from-homekeeper',
  'homekeeper.after-customer-sent-private-payment-to-homekeeper',
  'homekeepers.payments.payout_failed',
  'customer.proposal_was_created',
  'customer.proposal_was_accepted',
  'homekeeper.proposal_was_accepted',
  // Pros and their lists
  'customer.homekeeper_added_you_as_private_client',
  'homekeeper.customer_added_you_on_private_list',
  'homekeeper.customer_added_you_on_vesk_and_in_your_list',
  'homekeeper.vesk_added_you_on_job_by_vendor_outreach_request',
  'homekeeper.team.member.invitation',
  'homekeeper.job_booked',
  'homekeeper.job_cancellation',
  'homekeeper.opportunities_summary',
  'homekeeper-tomorrow-cleanings-v2',
  'hk-incompleted-cleaning',
  'hk-in-collections',
  'waterfall.homekeeper.ecr_created_for_priority',
  'homekeepers.job_delegation_requests.new_request',
  'homekeepers.job_delegation_requests.new_request_force_accept',
  'homekeepers.job_delegation_requests.accept_request',
  'homekeepers.job_delegation_requests.reject_request',
  'homekeepers.cleanings.parking_reimbursement_approved',
  'homekeepers.cleanings.parking_reimbursement_rejected',
  // Lost items and feedback
  'customer-to-homekeeper-lost-item-flow',
  'homekeeper-to-customer-lost-item-flow',
  'feedback-bad-cleaning',
  'feedback-ask-for-more-details',
  'feedback-you-can-book-more-time',
  // Guest reservation sources
  'guest-reservation-source-addresses-sync-failed',
  'customer.guest_reservation_addresses_were_removed_from_the_source',
  'customer.guest_reservation_addresses_were_updated_in_the_source',
  'customer.guest_reservation_source_has_been_paused',
  'customer.guest_reservation_source_deactivated',
  // Account and e-mail
  'customer-account-cancellation-email',
  'customer.referral-code-skip-password',
  'email-verification-v1',
  'email-warning-v1',
  'homekeeper-email-verification-v1',
  'background-check-approved-v1',
  'email-approved-hk-equipment-review-v1',
  'email-resubmit-hk-equipment-v1',
  // Messages
  'customer.chat.message_received',
] as const;

// Not translated: no screen shows them.
const OWN_TITLES: Partial<Record<NotificationKey, string>> = {
  'homekeepers.payments.payout_failed': 'Payout Failed',
  'homekeeper.job_cancellation': 'Job Cancelled',
  'homekeepers.disputes.new_dispute': 'New Dispute',
  'homekeepers.disputes.homekeeper_won': 'You Won a Dispute',
  'homekeepers.cleanings.parking_reimbursement_approved': 'Parking Reimbursement Approved',
  'homekeepers.cleanings.parking_reimbursement_rejected': 'Parking Reimbursement Rejected',
  'homekeeper.customer_added_you_on_vesk_and_in_your_list': 'Customer Added You',
  'homekeepers.job_delegation_requests.accept_request': 'Job Delegation Requests',
  'homekeeper.proposal_was_accepted': 'Proposal Was Accepted',
  'homekeepers.job_delegation_requests.reject_request': 'Job Delegation Request Rejected',
  'homekeeper.opportunities_summary': 'Open Job Opportunities Summary',
  'homekeeper.after-customer-sent-private-payment-to-homekeeper': 'Payment Sent',
  'waterfall.homekeeper.ecr_created_for_priority': 'New Opportunity from Past Client',
  'homekeeper.job_booked': 'Job Booked',
  'homekeeper-tomorrow-cleanings-v2': "Tomorrow's Cleanings Reminder",
  'homekeepers.job_delegation_requests.new_request': 'Job Delegation Requests',
  'customer.chat.message_received': 'New Message',
};

const forAll = (keys: NotificationKey[], subject: string) =>
  Object.fromEntries(keys.map((key) => [key, subject]));

// Not translated: the back end writes the e-mails.
const OWN_SUBJECTS: Partial<Record<NotificationKey, string>> = {
  ...forAll(UNASSIGNED_KEYS, '{{{email_subject}}}'),
  ...forAll(UNASSIGNED_SUCCESS_KEYS, '{{{subject}}}'),
  ...forAll(
    REMINDER_KEYS,
    'Friendly Reminder - Your {{job.service_type_name}} is {{job.dow}}, {{job.date}} at {{job.time}}',
  ),
  'homekeepers.payments.payout_failed': 'Bank information needed',
  'homekeeper.job_cancellation': 'Job Cancelled',
  'homekeepers.disputes.new_dispute': 'Client Disputed a Cleaning',
  'homekeepers.disputes.homekeeper_won': 'Client dispute found in your favor',
  'homekeepers.cleanings.parking_reimbursement_approved': 'Your parking reimbursement request was approved',
  'homekeepers.cleanings.parking_reimbursement_rejected': 'Your parking reimbursement request was rejected',
  'homekeeper.customer_added_you_on_vesk_and_in_your_list': 'The Client {{customer_name}} added you on VESK',
  'homekeepers.job_delegation_requests.accept_request':
    '{{{name_new_homekeeper}}} accepted your cleaning delegation',
  'homekeeper.proposal_was_accepted': 'Your proposal with {{customer_full_name}} was accepted',
  'homekeepers.job_delegation_requests.reject_request':
    '{{{name_new_homekeeper}}} rejected your job delegation',
  'homekeeper.opportunities_summary':
    '{{opportunities_count}} jobs match your settings {{full_date_formatted}}.',
  'homekeeper.after-customer-sent-private-payment-to-homekeeper':
    '${{job_amount}} payment received from {{customer_name}}',
  'waterfall.homekeeper.ecr_created_for_priority': 'New opportunity for you!',
  'homekeeper.job_booked': 'Client booked you through VESK: {{job_full_date_time}}',
  'homekeeper-tomorrow-cleanings-v2': 'Your Scheduled Cleanings on {{on_date}}',
  'homekeepers.job_delegation_requests.new_request': 'New job delegation from {{{name_original_homekeeper}}}',
  'customer.chat.message_received': 'New message',
  'customers.cleaning_certificate': '{{email_subject}}',
  'dispute.cleaning.customer.opened': 'Dispute Opened',
  'dispute.cleaning.customer.counter_proposal': 'Dispute Response (Time Sensitive)',
  'dispute.cleaning.customer.won': 'Dispute Won',
  'dispute.cleaning.customer.lost': 'Dispute Resolved',
  'customer.guest_reservation_addresses_were_removed_from_the_source':
    '{{amount_addresses_removed}} {{#is_one_address}}property{{/is_one_address}}{{^is_one_address}}properties{{/is_one_address}} removed from {{source_name}}',
  'customers.cleanings.first_booking':
    'VESK Confirmation: You have scheduled {{{words.pluralization.cleaning}}}',
  'customer.referral-code-skip-password': 'Uzo welcomes you to VESK!',
};

/** Turns "customers.cleanings.new_opc" into "Customers.Cleanings.New Opc". */
const titleOf = (key: string) =>
  key.replace(/[-_]/g, ' ').replace(/\b[a-z]/g, (letter) => letter.toUpperCase());

export const NOTIFICATION_DEFINITIONS: readonly NotificationDefinition[] = [
  ...UNASSIGNED_KEYS,
  ...UNASSIGNED_SUCCESS_KEYS,
  ...NAMED_KEYS,
].map((key) => {
  const title = OWN_TITLES[key] ?? titleOf(key);
  return {
    notification_key: key,
    notification_title: title,
    email_template_subject: OWN_SUBJECTS[key] ?? title,
  };
});
