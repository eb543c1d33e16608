import { page, placeholder } from '~/core/navigation/page-route';

export const conciergeRoutes = [
  placeholder('concierge-items', { title: 'Concierge Requests' }),
  page('concierge-rules', () => import('./rules/concierge-rules-page')),
  page('concierge-rule', () => import('./rules/concierge-rule-page')),
  page('create-action-plan', () => import('./action-plan/create-action-plan-page')),
  page('upsell', () => import('./upsells/upsell-page')),
  page('upsells', () => import('./upsells/upsells-page')),
  page('add-upsell', () => import('./upsells/add-upsell-page')),
  page('upsell-settings', () => import('./upsells/upsell-settings-page')),
  page('integrate', () => import('./upsells/integrate-page'), { title: 'Upsell Integration' }),
  placeholder('concierge'),
  placeholder('contact-concierge', { title: 'Concierge' }),
  placeholder('concierge-message/:conciergeItemId', { title: 'Concierge' }),
  placeholder('concierge-reply', { title: 'Concierge' }),
];
