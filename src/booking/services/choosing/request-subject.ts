import { computed, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { pageProperty } from '~/pros/shared/page-property';
import { BookJobService } from '../../shared/book-job-service';
import { platformKeyOf } from '../../shared/service-option';
import { ConfirmPages } from '../sending/confirm-pages';

// Finds the property and category of a request page. Call these functions where `inject()` works.

/** The id of the page's `address`, or else of the current property. Without a property, the page to add one opens. */
export function requestProperty() {
  const [params, pages] = [inject(PageParams), inject(ConfirmPages)];
  const { properties, property } = pageProperty();
  const id = computed(() => params.get<{ id: number }>('address')?.id ?? property()?.id);
  effect(() => {
    if (!id() && property() === null) untracked(() => void pages.showIssueAccessingPage(params));
  });
  return { id, properties };
}

/**
 * The named category, or else that of the named service, or else cleaning. The category of a service is looked up in
 * `services`, so `id` is undefined until they have loaded.
 */
export function requestCategory(named: number | undefined, serviceKey: string | undefined) {
  const bookJob = inject(BookJobService);
  const services = query(() => (!named && serviceKey ? bookJob.allRequiredTeamServices : null));
  const id = computed(() => {
    if (named || !serviceKey) return named ?? CLEANING_CATEGORY_ID;
    const service = services.data()?.find(({ key }) => key === platformKeyOf(serviceKey));
    return service?.service_type.id ?? (services.data() && CLEANING_CATEGORY_ID);
  });
  return { id, services };
}
