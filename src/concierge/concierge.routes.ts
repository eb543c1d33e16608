import { placeholder } from '~/core/navigation/page-route';

export const conciergeRoutes = [
  placeholder('concierge-items', { title: 'Concierge Requests' }),
  placeholder('concierge-rules'),
  placeholder('concierge-rule'),
  placeholder('create-action-plan', { guards: ['MenuOpenGuard'] }),
  placeholder('upsell'),
  placeholder('upsells'),
  placeholder('add-upsell'),
  placeholder('upsell-settings'),
  placeholder('integrate', { title: 'Upsell Integration' }),
  placeholder('concierge'),
  placeholder('contact-concierge', { title: 'Concierge' }),
  placeholder('concierge-message/:conciergeItemId', { title: 'Concierge' }),
  placeholder('concierge-reply', { title: 'Concierge' }),
];
