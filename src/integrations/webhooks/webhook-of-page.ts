import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { WebhooksService } from '../shared/webhooks/webhooks-service';

/** The webhook that a page's parameter `webhookId` names. Call it where `inject()` works. */
export function webhookOfPage() {
  const id = Number(inject(PageParams).get('webhookId'));
  const service = inject(WebhooksService);
  const list = query(() => service.webhooks);
  const webhook = computed(() => list.data()?.find((one) => one.id === id));
  return { id, list, webhook, isGone: computed(() => !!list.data() && !list.fetching() && !webhook()) };
}
