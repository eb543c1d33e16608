import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { ProsService } from '~/pros/shared/pros-service';
import { leaveWhen } from '~/shell/panel/leave-when';

/** The pro of a page's `proId`. If there is none, the list of pros opens. Call it where `inject()` works. */
export function pagePro() {
  const service = inject(ProsService);
  const id = Number(inject(PageParams).get('proId'));
  const pros = query(() => (id ? service.all : null));
  const pro = computed(() => pros.data()?.find((one) => one.id === id));
  // Waits for a running read: a pro who was just added is missing until then.
  leaveWhen(() => !id || (!!pros.data() && !pros.fetching() && !pros.error() && !pro()), 'my-pros');
  return { id, pros, pro };
}
