import { page } from '~/core/navigation/page-route';

export const conciergeRoutes = [
  page('concierge-items', () => import('./requests/items/concierge-items-page'), {
    title: 'Concierge Requests',
  }),
  page('concierge-rules', () => import('./rules/concierge-rules-page')),
  page('concierge-rule', () => import('./rules/concierge-rule-page'), { admins: 'concierge-rules' }),
  page('create-action-plan', () => import('./action-plan/create-action-plan-page')),
  page('upsell', () => import('./upsells/upsell-page')),
  page('upsells', () => import('./upsells/upsells-page')),
  page('add-upsell', () => import('./upsells/add-upsell-page')),
  page('upsell-settings', () => import('./upsells/upsell-settings-page')),
  page('integrate', () => import('./upsells/integrate-page'), { title: 'Upsell Integration' }),
  page('concierge', () => import('./requests/hub/concierge-page')),
  page('contact-concierge', () => import('./requests/pages/contact-concierge-page'), { title: 'Concierge' }),
  page('concierge-message/:conciergeItemId', () => import('./requests/pages/concierge-message-page'), {
    title: 'Concierge',
  }),
  page('concierge-reply', () => import('./requests/pages/concierge-reply-page'), { title: 'Concierge' }),
];
