import { computed, inject, type Signal } from '@angular/core';
import type { IntroducedPage } from '../../introduced-page';
import { AboutThisPageService } from '../about-this-page-service';
import { OnboardingDummyDataService } from './onboarding-dummy-data-service';

/**
 * The sample records that a page shows newcomers. Null once the page shows the account's own records. Call it where
 * `inject()` works.
 *
 *     protected readonly example = pageExample('pros');
 *     protected readonly pros = query(() => this.example()?.pros() ?? this.prosService.all);
 */
export function pageExample(page: IntroducedPage): Signal<OnboardingDummyDataService | null> {
  const aboutThisPage = inject(AboutThisPageService);
  const example = inject(OnboardingDummyDataService);
  return computed(() => (aboutThisPage.isShown(page) ? example : null));
}
