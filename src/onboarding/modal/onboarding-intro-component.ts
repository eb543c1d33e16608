import { Component, computed, inject } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { pressAction } from '~/core/util/press-action';
import { WindowService } from '~/core/window/window-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AboutThisPageService } from '../shared/about-this-page-service';
import { type ModalFlow, flowTexts } from './modal-flows';

/** Introduces a flow. Parameter: `flow`. Closes with `true` if the person wants to begin. */
@Component({
  selector: 'app-onboarding-intro',
  imports: [ButtonComponent, TextComponent],
  template: `
    @if (isWide()) {
      <vesk-text class="text-center" [heroBody]="texts.description" />
    } @else {
      <vesk-text class="text-center" [largeBody]="texts.description" />
    }
    <vesk-button class="primary full-width" [text]="texts.buttonText" [action]="begin" />
  `,
  styleUrl: './onboarding-intro-component.scss',
})
export class OnboardingIntroComponent {
  private readonly modal = inject<ModalRef<true>>(ModalRef);
  private readonly aboutThisPage = inject(AboutThisPageService);
  private readonly window = inject(WindowService);

  private readonly flow = inject(PageParams).get<ModalFlow>('flow') ?? 'goals';
  protected readonly isWide = computed(() => this.window.isDesktopRes);
  protected readonly texts = flowTexts(this.flow, { lacksProperty: false, isWide: true });

  protected readonly begin = pressAction(
    async () => {
      // These two flows consist only of their introduction.
      if (this.flow !== 'messageAutomation' && this.flow !== 'bills') return this.modal.close(true);
      await this.aboutThisPage.dismiss(this.flow);
      this.modal.close();
    },
    5000,
    'Error completing onboarding',
  );
}
