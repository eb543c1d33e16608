import { placeholder } from '~/core/navigation/page-route';

export const accountRoutes = [
  placeholder('go-live/enable-autopilot'),
  placeholder('bill-settings', { title: 'Bill-settings' }),
  placeholder('backup-times'),
  placeholder('service-rename', { title: 'Edit Service Names for Me' }),
  placeholder('more/service-rename', { title: 'Edit Service Names for Me', cantGoBack: true }),
  placeholder('account-type'),
  placeholder('account-settings'),
  placeholder('more/account-settings', { cantGoBack: true }),
  placeholder('edit-language'),
  placeholder('more/bulk-upload', { cantGoBack: true }),
  placeholder('contact-info'),
  placeholder('edit-prices'),
  placeholder('my-prices'),
  placeholder('more'),
  placeholder('go-live'),
  placeholder('cancellation-options'),
  placeholder('more/cancellation-options', { cantGoBack: true }),
  placeholder('app-branding', { title: 'Your Branding' }),
];
