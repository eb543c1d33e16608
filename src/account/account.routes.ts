import { page } from '~/core/navigation/page-route';

export const accountRoutes = [
  page('go-live/enable-autopilot', () => import('./autopilot/enable-autopilot-page')),
  page('bill-settings', () => import('./bill-settings/bill-settings-page'), { title: 'Bill-settings' }),
  page('backup-times', () => import('./backup-times/backup-times-page')),
  page('service-rename', () => import('./service-rename/service-rename-page'), {
    title: 'Edit Service Names for Me',
  }),
  page('more/service-rename', () => import('./service-rename/service-rename-page'), {
    title: 'Edit Service Names for Me',
  }),
  page('account-type', () => import('./account-type/account-type-page')),
  page('account-settings', () => import('./account-settings/account-settings-page')),
  page('more/account-settings', () => import('./account-settings/account-settings-page'), {
    cantGoBack: true,
  }),
  page('edit-language', () => import('./edit-language/edit-language-page')),
  page('more/bulk-upload', () => import('./bulk-upload/bulk-upload-page'), { admins: 'more' }),
  page('contact-info', () => import('./contact-info/contact-info-page')),
  page('edit-prices', () => import('./prices/edit-prices-page'), { admins: 'my-prices' }),
  page('my-prices', () => import('./prices/my-prices-page')),
  page('more', () => import('./more/more-page')),
  page('go-live', () => import('./autopilot/go-live-page')),
  page('cancellation-options', () => import('./cancellation-options/cancellation-options-page')),
  page('more/cancellation-options', () => import('./cancellation-options/cancellation-options-page'), {
    cantGoBack: true,
  }),
  page('app-branding', () => import('./branding/app-branding-page'), { title: 'Your Branding' }),
];
