import { afterNextRender, Component, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { errorMessage } from '~/core/http/api-error';
import { ThemeService } from '~/core/theme/theme-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { loadRecaptcha } from '../captcha/load-recaptcha';

/** The message if a page is sent before its captcha is solved. */
export const CAPTCHA_UNSOLVED = 'Please check that you are not a robot.';

/**
 * Checks that a person is at the screen. Without a `recaptcha_site_key`, this is a simple check box.
 *
 *     private readonly captcha = viewChild.required(CaptchaComponent);
 *     if (!this.captcha().isSolved()) return this.error.set(CAPTCHA_UNSOLVED);
 */
@Component({
  selector: 'app-captcha',
  imports: [CheckboxComponent, ErrorMessageComponent, TranslatePipe],
  template: `
    @if (siteKey) {
      <div #widget></div>
      @if (failure()) {
        <vesk-error-message [text]="failure()" />
        <button type="button" class="action-body-inline" (click)="draw()">
          {{ 'Try Again' | translate }}
        </button>
      }
    } @else {
      <vesk-checkbox label="I'm not a robot" (checkedChange)="solved.set(!!$event)" />
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
    }
    vesk-checkbox {
      padding: 4px 16px;
      border: 1px solid var(--vesk-border-strong);
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-card);
    }
  `,
})
export class CaptchaComponent {
  private readonly theme = inject(ThemeService);
  private readonly widget = viewChild<ElementRef<HTMLElement>>('widget');

  protected readonly siteKey = environment.recaptcha_site_key;
  protected readonly failure = signal('');
  protected readonly solved = signal(false);

  /** False again once the answer has expired. */
  readonly isSolved = this.solved.asReadonly();

  constructor() {
    afterNextRender(() => void this.draw());
  }

  protected async draw(): Promise<void> {
    const widget = this.widget()?.nativeElement;
    if (!widget) return;
    this.failure.set('');
    try {
      (await loadRecaptcha()).render(widget, {
        sitekey: this.siteKey,
        theme: this.theme.isDarkMode() ? 'dark' : 'light',
        callback: () => this.solved.set(true),
        'expired-callback': () => this.solved.set(false),
      });
    } catch (error) {
      this.failure.set(errorMessage(error));
    }
  }
}
