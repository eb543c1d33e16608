import { computed, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { PageParams } from '~/core/navigation/page-params';
import type { Address } from '~/models/address';
import { requestProperty } from '../services/choosing/request-subject';
import { ConfirmPages } from '../services/sending/confirm-pages';

/**
 * Finds the page's `address`, or else the current property, in this list. If the property is gone, "Issue Accessing
 * Page" replaces the page. Call it where `inject()` works.
 */
export function bookedProperty(list: QuerySource<Address[]>) {
  const [params, pages] = [inject(PageParams), inject(ConfirmPages)];
  const { id } = requestProperty();
  const properties = query(() => list);
  const property = computed(() => properties.data()?.find((one) => one.id === id()));
  effect(() => {
    const isGone = id() && properties.data() && !properties.fetching() && !property();
    if (isGone) untracked(() => void pages.showIssueAccessingPage(params));
  });
  return { id, properties, property };
}
