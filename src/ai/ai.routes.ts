import { page } from '~/core/navigation/page-route';

export const aiRoutes = [
  page('shared-link/add-payment-method', () => import('./shared-link/shared-link-add-payment-method-page'), {
    guards: [],
  }),
  page('shared-link/:uuid', () => import('./shared-link/shared-link-page'), { guards: [] }),
  page('chat', () => import('./chat/page/chat-page')),
  page('agents', () => import('./agents/agents-page'), { guards: ['AuthGuard'] }),
  page('agent', () => import('./agent/agent-page'), { guards: ['AuthGuard'] }),
];
