import { page, passage } from '~/core/navigation/page-route';

export const integrationsRoutes = [
  page('integration-settings', () => import('./settings/integration-settings-page'), {
    admins: 'integrations/all',
  }),
  page('add-reservation', () => import('./add-reservation/add-reservation-page')),
  page('more/reservations', () => import('./reservations/reservations-page')),
  page('api-keys', () => import('./developers/api-keys/api-keys-page'), {
    title: 'API Keys',
    admins: 'more/developers',
  }),
  page('webhooks', () => import('./webhooks/list/webhooks-page')),
  page('webhook-details', () => import('./webhooks/details/webhook-details-page')),
  page('webhook-attempt', () => import('./webhooks/attempt/webhook-attempt-page')),
  page('add-webhook', () => import('./webhooks/add/add-webhook-page')),
  page('edit-webhook', () => import('./webhooks/edit/edit-webhook-page')),
  page('active-integrations', () => import('./active/active-integrations-page')),
  page('integrations/:type', () => import('./catalogue/integrations-page')),
  page('add-integration', () => import('./add-integration/add-integration-page')),
  page('add-direct-integration', () => import('./add-integration/add-direct-integration-page'), {
    title: 'Add Integration',
    guards: ['MenuCloseGuard'],
  }),
  page('integration-options', () => import('./integration-options/integration-options-page')),
  page('direct-integration-options', () => import('./integration-options/integration-options-page'), {
    title: 'Integration Options',
    guards: ['MenuCloseGuard'],
  }),
  page('request-integration', () => import('./request-integration/request-integration-page'), {
    title: 'Request-Integration',
  }),
  page('audit-logs', () => import('./audit-logs/audit-logs-page')),
  page('audit-log', () => import('./audit-log/audit-log-page')),
  page('remotelock', () => import('./locks/remote-lock-page'), { title: 'RemoteLock' }),
  page('edit-address-lock', () => import('./locks/edit-address-lock-page')),
  page('more/developers', () => import('./developers/hub/developers-page')),
  page('logs', () => import('./developers/logs/logs-page'), { admins: 'more/developers' }),
  page('log-details', () => import('./developers/logs/log-details-page'), { admins: 'more/developers' }),
  page('account-notifications', () => import('./notifications/account-notifications-page')),
  page('automations/account-notifications', () => import('./notifications/account-notifications-page')),
  page('add-account-notification', () => import('./notifications/add-account-notification-page')),
  page('workflow-template', () => import('./workflow-template/workflow-template-page')),
  passage('authorization/:integration', { title: 'Integration Added', guards: ['AddIntegrationGuard'] }),
];
