import { page } from '~/core/navigation/page-route';

export const billsRoutes = [
  page('proposals/:proposalStatus', () => import('./proposals/proposals-page')),
  page('proposal/:proposalUuid', () => import('./proposals/pending-proposal-page'), {
    guards: ['MenuOpenGuard'],
  }),
  page('pending-proposal/:proposalUuid', () => import('./proposals/pending-proposal-page'), {
    title: 'Proposal',
    guards: ['MenuCloseGuard'],
  }),
  page('accepted-proposal', () => import('./proposals/proposal-page'), {
    title: 'Proposal',
    guards: ['MenuCloseGuard'],
  }),
  page('client/:client_hub_uuid', () => import('./client-hub/client-hub-page'), {
    title: 'Client Hub',
    guards: ['MenuCloseGuard'],
  }),
  page('client-paid-bill/:uuid', () => import('./bill/bill-page'), {
    title: 'Bill',
    guards: ['MenuCloseGuard'],
  }),
  page('paid-bill/:invoice_id', () => import('./bill/bill-page'), { title: 'Bill' }),
  page('client-pending-bill/:uuid', () => import('./pending-bill/pending-bill-page'), {
    title: 'Bill',
    guards: ['MenuCloseGuard'],
  }),
  page('pending-bill/:invoice_id', () => import('./pending-bill/pending-bill-page'), { title: 'Bill' }),
  page('bill/:invoice_id', () => import('./bill/bill-link-page')),
  page('customer/invoices/:invoice_id', () => import('./bill/bill-link-page'), { title: 'Bill' }),
  page('thumbnail/invoice/:invoiceUuId', () => import('./thumbnails/invoice-thumbnail-page'), {
    title: 'Bill',
    guards: ['MenuCloseGuard'],
  }),
  page('thumbnail/proposal/:proposalUuid', () => import('./thumbnails/proposal-thumbnail-page'), {
    guards: ['MenuCloseGuard'],
  }),
  page('choose-property-to-book', () => import('./book-proposal/choose-property-to-book-page'), {
    title: 'Choose Property',
    guards: ['MenuCloseGuard'],
  }),
  page('log-in-to-book', () => import('./book-proposal/log-in-to-book-page'), {
    title: 'Log In',
    guards: ['MenuCloseGuard'],
  }),
  page('create-account-to-book', () => import('./book-proposal/create-account-to-book-page'), {
    title: 'Create Account',
    guards: ['MenuCloseGuard'],
  }),
  page('send-payment', () => import('./send-payment/send-payment-page')),
  page('get-started-send-payment', () => import('./send-payment/send-payment-page'), {
    title: 'Send Payment',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('get-started', () => import('./get-started/get-started-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
    admins: 'overview',
  }),
  page('get-started-pro-added', () => import('./get-started/get-started-pro-added-page'), {
    title: 'Pro Added',
    guards: ['MenuCloseGuard', 'AuthGuard'],
    admins: 'overview',
  }),
  page('invoice-autopay', () => import('./invoice-autopay-page')),
  page('send-payment-or-pay-invoice', () => import('./send-payment/send-payment-or-pay-invoice-page'), {
    title: 'Send Payment',
  }),
  page('bills', () => import('./bills-list/bills-page')),
];
