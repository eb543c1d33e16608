/** The kinds of data in the cache, by the folder to which they belong. A new kind gets its line here. */
export type QueryRoot =
  // account
  | 'me'
  | 'customers'
  | 'settings'
  | 'preferences'
  | 'metadata'
  | 'backup-times'
  // ai
  | 'agents'
  | 'agent-activities'
  | 'opened-agent'
  // automations
  | 'workflows'
  | 'workflow-templates'
  | 'workflow-catalogue'
  | 'workflow-runs'
  // bills
  | 'client-hubs'
  | 'invoices'
  | 'payment-previews'
  | 'proposals'
  | 'shared-links'
  // booking
  | 'bookable-services'
  | 'booking-forms'
  | 'available-times'
  | 'estimates'
  | 'plans'
  | 'requests'
  // checklists
  | 'checklists'
  // concierge
  | 'concierge'
  // employer
  | 'employees'
  | 'campaigns'
  // integrations
  | 'api-keys'
  | 'api-logs'
  | 'webhooks'
  | 'custom-fields'
  | 'reservations'
  | 'reservation-sources'
  | 'source-types'
  | 'source-mappings'
  | 'sync-runs'
  | 'automatic-booking'
  | 'integrations'
  | 'remote-access'
  // inventory
  | 'room-objects'
  | 'catalogue'
  // job
  | 'bookings'
  | 'jobs'
  | 'feedback'
  | 'disputes'
  // job-history
  | 'past-jobs'
  | 'job-media'
  | 'tips'
  // maintenance
  | 'issue-reports'
  | 'issue-report-types'
  | 'maintenance-plans'
  | 'maintenance-suggestions'
  // messages
  | 'messages'
  | 'open-threads'
  | 'notifications'
  | 'notification-list'
  | 'notification-settings'
  | 'proxy-numbers'
  // onboarding
  | 'goals'
  | 'demo'
  // overview
  | 'outside'
  | 'reports'
  // payments
  | 'billing'
  | 'payment-methods'
  | 'subscription'
  | 'codes'
  // properties
  | 'addresses'
  | 'rooms'
  // pros
  | 'pros'
  | 'pro-search'
  | 'service-categories'
  // schedule
  | 'schedule'
  // users
  | 'users'
  | 'teams';

/** Names a record or list, the general part first: `['jobs', 'detail', id]`. */
export type QueryKey = readonly [QueryRoot, ...unknown[]];

/**
 * Data that no write to the back end makes old: examples, the answers of outside services, and the list of
 * notifications, whose rows must not move under the reader's finger.
 */
export const INDEPENDENT_ROOTS: readonly QueryRoot[] = ['demo', 'outside', 'notification-list'];

/** The data that payments change. After a payment, a refund or a redeemed code, call `queries.invalidate(...MONEY)`. */
export const MONEY: readonly QueryKey[] = [['billing'], ['subscription'], ['invoices'], ['tips']];
