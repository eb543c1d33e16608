import { placeholder } from '~/core/navigation/page-route';

export const paymentsRoutes = [
  placeholder('payment-methods/validate-bank-account'),
  placeholder('payment-methods'),
  placeholder('payment-methods/payment-method-form', { title: 'Payment Method' }),
  placeholder('payment-methods/load-credit'),
  placeholder('get-started-card-on-file/card', {
    title: 'Payment Method',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  placeholder('buy-bundle'),
  placeholder('payment-settings'),
  placeholder('more/payment-settings', { cantGoBack: true }),
  placeholder('more/payment-options', { title: 'Payment Settings', cantGoBack: true }),
  placeholder('use-gift-card'),
  placeholder('subscription'),
  placeholder('change-subscription'),
  placeholder('select-subscription', { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('billing-history'),
  placeholder('more/billing-history', { cantGoBack: true }),
  placeholder('get-refund', { title: 'Confirm Refund' }),
  placeholder('billing-item-help'),
  placeholder('payment', { title: 'Import Properties', guards: ['MenuCloseGuard'] }),
];
