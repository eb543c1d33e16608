import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';

/**
 * The property that a page is about: by its `addressId`, or else the current one, or else the first. If `asks` is set,
 * none is guessed: without an `addressId` the person chooses, unless there is only one. Undefined until the properties
 * are read, null if there is none. Call it where `inject()` works.
 */
export function pageProperty({ asks = false } = {}) {
  const client = inject(ClientService);
  const params = inject(PageParams);
  const currentId = inject(Viewer).propertyId();
  const properties = query(() => client.properties);
  const property = computed(() => {
    const all = properties.data();
    const wanted = [params.get<number>('addressId'), asks ? null : currentId];
    const found = wanted.map((id) => all?.find((one) => one.id === id)).find(Boolean);
    return all && (found ?? (asks && all.length > 1 ? null : all[0]) ?? null);
  });
  return { properties, property };
}
