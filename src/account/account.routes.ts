import { page, placeholder } from '~/core/navigation/page-route';

export const accountRoutes = [
  page('go-live/enable-autopilot', () => import('./autopilot/enable-autopilot-page')),
  placeholder('bill-settings', { title: 'Bill-settings' }),
  placeholder('backup-times'),
  placeholder('service-rename', { title: 'Edit Service Names for Me' }),
  placeholder('more/service-rename', { title: 'Edit Service Names for Me' }),
  placeholder('account-type'),
  placeholder('account-settings'),
  placeholder('more/account-settings', { cantGoBack: true }),
  page('edit-language', () => import('./edit-language/edit-language-page')),
  page('more/bulk-upload', () => import('./bulk-upload/bulk-upload-page')),
  page('contact-info', () => import('./contact-info/contact-info-page')),
  page('edit-prices', () => import('./prices/edit-prices-page')),
  page('my-prices', () => import('./prices/my-prices-page')),
  page('more', () => import('./more/more-page')),
  page('go-live', () => import('./autopilot/go-live-page')),
  placeholder('cancellation-options'),
  placeholder('more/cancellation-options', { cantGoBack: true }),
  placeholder('app-branding', { title: 'Your Branding' }),
];
