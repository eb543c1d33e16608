import {
  Component,
  DestroyRef,
  ElementRef,
  ViewEncapsulation,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  output,
} from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageLocation } from '~/core/navigation/page-location';
import { inLook } from '~/core/theme/theme-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** What all steps of the auth modal have in common: the way back or out, the logo, the heading. */
@Component({
  selector: 'app-auth-step',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <header>
      @if (canGoBack()) {
        <button
          type="button"
          class="corner back"
          [attr.aria-label]="'Back' | translate"
          (click)="back.emit()"
        >
          <vesk-image class="no-margin" src="assets/svg/arrow-back.svg" width="20" />
        </button>
      }
      @if (canClose()) {
        <button
          type="button"
          class="corner"
          [attr.aria-label]="'Close' | translate"
          (click)="modal.dismiss()"
        >
          <vesk-image class="no-margin" src="assets/svg/close.svg" width="20" />
        </button>
      }
      <img [src]="inLook('assets/img/vesk-logo.svg')" alt="VESK" height="28" />
      <ng-content select="[partnerLogo]" />
    </header>
    <h2 id="auth-step-heading" tabindex="-1" [class.visually-hidden]="hasTabs()">
      {{ heading() | translate }}
    </h2>
    @if (line(); as line) {
      <p class="line">{{ line | translate }}</p>
    }
    <ng-content />
  `,
  styleUrl: './auth-step-component.scss',
  // Lets the steps use these styles for their content.
  encapsulation: ViewEncapsulation.None,
  host: {
    role: 'group',
    'aria-labelledby': 'auth-step-heading',
    '[class.has-tabs]': 'hasTabs()',
  },
})
export class AuthStepComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly modal = inject(ModalRef);
  protected readonly inLook = inLook;

  readonly heading = input.required<string>();
  /** If set, only screen readers get the heading: the tabs say the same. */
  readonly hasTabs = input(false, { transform: booleanAttribute });
  readonly line = input<string>();
  readonly canGoBack = input(false, { transform: booleanAttribute });
  readonly canClose = input(false, { transform: booleanAttribute });
  readonly back = output();

  constructor() {
    const location = inject(PageLocation);
    let leaveSteps = () => {};
    inject(DestroyRef).onDestroy(() => leaveSteps());
    // The browser's Back does the same as the arrow.
    afterNextRender(() => {
      const wants = (step: 'back' | 'forward') => step === 'back' && this.canGoBack();
      leaveSteps = location.takeSteps({ wants, take: () => this.back.emit() });
    });
    const { isDesktopRes } = inject(WindowService);
    // Focuses no field on a phone, where the keyboard would cover the text.
    afterNextRender(() => {
      const field = isDesktopRes ? this.element.querySelector('input') : null;
      (field ?? this.element.querySelector('h2'))?.focus();
    });
  }
}
