import { page, placeholder } from '~/core/navigation/page-route';

export const billsRoutes = [
  placeholder('proposals/:proposalStatus'),
  placeholder('proposal/:proposalUuid', { guards: ['MenuOpenGuard'] }),
  placeholder('pending-proposal/:proposalUuid', { title: 'Proposal', guards: ['MenuCloseGuard'] }),
  placeholder('accepted-proposal', { title: 'Proposal', guards: ['MenuCloseGuard'] }),
  placeholder('client/:client_hub_uuid', { title: 'Client Hub', guards: ['MenuCloseGuard'] }),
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
  placeholder('thumbnail/invoice/:invoiceUuId', { title: 'Bill', guards: ['MenuCloseGuard'] }),
  placeholder('thumbnail/proposal/:proposalUuid', { guards: ['MenuCloseGuard'] }),
  placeholder('choose-property-to-book', { title: 'Choose Property', guards: ['MenuCloseGuard'] }),
  placeholder('log-in-to-book', { title: 'Log In', guards: ['MenuCloseGuard'] }),
  placeholder('create-account-to-book', { title: 'Create Account', guards: ['MenuCloseGuard'] }),
  page('send-payment', () => import('./send-payment/send-payment-page')),
  page('get-started-send-payment', () => import('./send-payment/send-payment-page'), {
    title: 'Send Payment',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('get-started', () => import('./get-started/get-started-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('get-started-pro-added', () => import('./get-started/get-started-pro-added-page'), {
    title: 'Pro Added',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('invoice-autopay', () => import('./invoice-autopay-page')),
  page('send-payment-or-pay-invoice', () => import('./send-payment/send-payment-or-pay-invoice-page'), {
    title: 'Send Payment',
  }),
  page('bills', () => import('./bills-list/bills-page')),
];
