import { computed, inject, type Signal } from '@angular/core';
import { query } from '~/core/data/query';
import type { OnboardingDummyDataService } from '~/onboarding/shared/demo-data/onboarding-dummy-data-service';
import { pageExample } from '~/onboarding/shared/demo-data/page-example';
import { ToDosProvider } from './shared/to-dos-provider';

/** Like `pageExample('checklists')`, but an account that has a checklist sees its own behind the introduction. */
export function checklistExample(): Signal<OnboardingDummyDataService | null> {
  const toDos = inject(ToDosProvider);
  const introduction = pageExample('checklists');
  const own = query(() => (introduction() ? toDos.allLists : null));
  return computed(() => (own.data()?.length === 0 ? introduction() : null));
}
