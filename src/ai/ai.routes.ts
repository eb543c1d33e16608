import { placeholder } from '~/core/navigation/page-route';

export const aiRoutes = [
  placeholder('shared-link/add-payment-method', { guards: [] }),
  placeholder('shared-link/:uuid', { guards: [] }),
  placeholder('chat'),
  placeholder('agents', { guards: ['AuthGuard'] }),
  placeholder('agent', { guards: ['AuthGuard'] }),
];
