import { Component, computed, effect, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { throwConfetti } from '~/core/util/confetti';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { goalProgress } from '~/onboarding/shared/user-goal';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

const BURST = { particleCount: 150, spread: 180, startVelocity: 45, origin: { x: 0.5, y: 0.5 } };
const PAGE = 'getting-started';

/** Shows how much of getting started is done. Celebrates each step, and disappears with the last. */
@Component({
  selector: 'app-automation-progress',
  imports: [ImageComponent, PrefetchDirective, TranslatePipe],
  template: `
    @if (isShown()) {
      @let text = percentage() + ('% Automated' | translate);
      <button
        type="button"
        class="entry"
        [prefetch]="page"
        [title]="isCollapsed() ? text : ''"
        (click)="open()"
      >
        <vesk-image class="no-margin" src="assets/img/goal.svg" width="18" />
        <span class="label">{{ text }}</span>
        <span class="progress"><span [style.width.%]="percentage()"></span></span>
      </button>
    }
  `,
})
export class AutomationProgressComponent {
  private readonly panel = inject(RightSidePanelService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly goals = query(() => this.onboarding.goals);

  readonly isCollapsed = input(false);

  protected readonly page = PAGE;
  protected readonly percentage = computed(() => goalProgress(this.goals.data() ?? []));
  protected readonly isShown = computed(() => !!this.goals.data()?.length && this.percentage() < 100);

  constructor() {
    let last: number | undefined;
    effect(() => {
      if (!this.goals.data()) return;
      const percentage = this.percentage();
      if (last !== undefined && percentage > last) void throwConfetti(BURST);
      last = percentage;
    });
  }

  protected async open(): Promise<void> {
    await this.panel.navigateTo(PAGE, {}, { only: true });
  }
}
