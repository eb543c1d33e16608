import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageFinder } from '~/core/navigation/page-finder';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { AboutThisPageService } from '~/onboarding/shared/about-this-page-service';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { goalProgress } from '~/onboarding/shared/user-goal';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';

const PAGE = 'getting-started';

/** Shows how far a new host has got with getting started. For phones: wide windows have this in the side menu. */
@Component({
  selector: 'app-getting-started-card',
  imports: [AlertComponent, CardButtonComponent, ImageComponent, TranslatePipe],
  template: `
    @if (percentage() !== undefined) {
      <vesk-alert class="green-background">
        <vesk-card-button (action)="goToOnboarding()">
          <vesk-image class="header-size" src="assets/img/goal.svg" />
          {{ percentage() }}{{ '% Automated' | translate }}
        </vesk-card-button>
      </vesk-alert>
    }
  `,
  styles: 'vesk-alert { margin-bottom: 10px; }',
})
export class GettingStartedCardComponent {
  private readonly onboarding = inject(OnboardingProvider);
  private readonly aboutThisPage = inject(AboutThisPageService);
  private readonly viewer = inject(Viewer);
  private readonly windowService = inject(WindowService);
  private readonly panel = inject(RightSidePanelService);
  private readonly pages = inject(PageFinder);

  private readonly goals = query(() => {
    const isNewHost = this.viewer.isRental() && this.aboutThisPage.hasIntroductions();
    const isOffered = isNewHost && !this.windowService.isDesktopRes && this.pages.offers(PAGE);
    return isOffered ? this.onboarding.goals : null;
  });
  protected readonly percentage = computed(() => {
    const goals = this.goals.data();
    return goals?.some((goal) => goal.user_goal_steps.length) ? goalProgress(goals) : undefined;
  });

  protected goToOnboarding(): void {
    void this.panel.navigateTo(PAGE, {}, { only: true });
  }
}
