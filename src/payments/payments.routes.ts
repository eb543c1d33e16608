import { page, placeholder } from '~/core/navigation/page-route';

const paymentMethodForm = () => import('./payment-method-form/payment-method-form-page');

export const paymentsRoutes = [
  page(
    'payment-methods/validate-bank-account',
    () => import('./validate-bank-account/validate-bank-account-page'),
  ),
  page('payment-methods', () => import('./payment-methods-list/payment-methods-page')),
  page('payment-methods/payment-method-form', paymentMethodForm, { title: 'Payment Method' }),
  placeholder('payment-methods/load-credit'),
  page('get-started-card-on-file/card', paymentMethodForm, {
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
