import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';

/**
 * The property that a page is about: that of its `addressId`, else the current one, else the first.
 * Undefined until the properties have come, null when there are none. Call it where `inject()` works.
 */
export function pageProperty() {
  const client = inject(ClientService);
  const params = inject(PageParams);
  const currentId = inject(Viewer).propertyId();
  const properties = query(() => client.properties);
  const property = computed(() => {
    const all = properties.data();
    const wanted = [params.get<number>('addressId'), currentId];
    return all && (wanted.map((id) => all.find((one) => one.id === id)).find(Boolean) ?? all[0] ?? null);
  });
  return { properties, property };
}
