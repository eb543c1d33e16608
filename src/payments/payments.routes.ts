import { page } from '~/core/navigation/page-route';

const paymentMethodForm = () => import('./payment-method-form/payment-method-form-page');

export const paymentsRoutes = [
  page(
    'payment-methods/validate-bank-account',
    () => import('./validate-bank-account/validate-bank-account-page'),
    { admins: 'payment-methods' },
  ),
  page('payment-methods', () => import('./payment-methods-list/payment-methods-page')),
  page('payment-methods/payment-method-form', paymentMethodForm, { title: 'Payment Method' }),
  page('payment-methods/load-credit', () => import('./load-credit/load-credit-page'), {
    admins: 'payment-methods',
  }),
  page('get-started-card-on-file/card', paymentMethodForm, {
    title: 'Payment Method',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('buy-bundle', () => import('./buy-bundle/buy-bundle-page'), { admins: 'payment-methods' }),
  page('payment-settings', () => import('./payment-settings/payment-settings-page')),
  page('more/payment-settings', () => import('./payment-settings/payment-settings-page'), {
    cantGoBack: true,
  }),
  page('more/payment-options', () => import('./payment-options/payment-options-page'), {
    title: 'Payment Settings',
    cantGoBack: true,
  }),
  page('use-gift-card', () => import('./use-gift-card/use-gift-card-page'), { admins: 'payment-methods' }),
  page('subscription', () => import('./subscription/subscription-page')),
  page('change-subscription', () => import('./change-subscription/change-subscription-page'), {
    admins: 'subscription',
  }),
  page('select-subscription', () => import('./change-subscription/change-subscription-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
    admins: 'subscription',
  }),
  page('billing-history', () => import('./billing-history/billing-history-page')),
  page('more/billing-history', () => import('./billing-history/billing-history-page'), { cantGoBack: true }),
  page('get-refund', () => import('./get-refund/get-refund-page'), {
    title: 'Confirm Refund',
    admins: 'billing-history',
  }),
  page('billing-item-help', () => import('./billing-item-help/billing-item-help-page')),
  page('payment', () => import('./plan-quote/plan-quote-page'), {
    title: 'Quote for VESK',
    guards: ['MenuCloseGuard'],
  }),
];
