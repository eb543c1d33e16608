import {
  afterNextRender,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  output,
  signal,
} from '@angular/core';
import type { StripeCardElement, StripeElementStyle, StripeError, Token } from '@stripe/stripe-js';
import { errorMessage } from '~/core/http/api-error';
import { ThemeService } from '~/core/theme/theme-service';
import type { CardToken } from '../shared/card-field/card-token';
import { StripeProvider } from '../stripe-provider';

/** The payment provider's card field, in a frame of the provider. Used by `CardFieldComponent`. */
@Component({
  selector: 'app-provider-card',
  template: '',
  styles: `
    :host {
      display: block;
      box-sizing: border-box;
      min-height: 44px;
      padding: 12px;
      border: 1px solid var(--vesk-border-strong);
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-card);
    }
    :host(.StripeElement--focus) {
      border-color: var(--vesk-accent);
      box-shadow: 0 0 0 1px var(--vesk-accent);
    }
    :host(.StripeElement--invalid) {
      border-color: var(--vesk-red);
    }
  `,
})
export class ProviderCardComponent {
  private readonly stripe = inject(StripeProvider);
  private readonly lifetime = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly problem = output<string>();

  private readonly element = signal<StripeCardElement | undefined>(undefined);
  private hasInput = false;
  private mounting?: Promise<StripeCardElement>;

  constructor() {
    const theme = inject(ThemeService);
    afterNextRender(() => {
      this.mounted().catch((error: unknown) => {
        if (!this.lifetime.destroyed) this.problem.emit(errorMessage(error));
      });
    });
    effect(() => {
      theme.isDarkMode();
      this.element()?.update({ style: cardElementStyle(this.host) });
    });
    this.lifetime.onDestroy(() => this.element()?.destroy());
  }

  isEmpty(): boolean {
    return !this.hasInput;
  }

  async createToken(): Promise<CardToken> {
    const element = await this.mounted();
    const result = await (await this.stripe.getInstance()).createToken(element);
    const { token, error }: { token?: Token; error?: StripeError } = result;
    if (error) throw new Error(error.message || 'Error creating card token');
    if (!token) throw new Error('Failed to create card token');
    return { id: token.id, brand: token.card?.brand ?? '', last4: token.card?.last4 ?? '' };
  }

  /** Mounts the field once. After a failure, the next call tries again. */
  private mounted(): Promise<StripeCardElement> {
    return (this.mounting ??= this.mount().catch((error: unknown) => {
      this.mounting = undefined;
      throw error;
    }));
  }

  private async mount(): Promise<StripeCardElement> {
    const element = await this.stripe.getCardElement();
    if (this.lifetime.destroyed) {
      element.destroy();
    } else {
      element.on('change', ({ error, empty }) => {
        this.hasInput = !empty;
        this.problem.emit(error?.message ?? '');
      });
      element.mount(this.host);
      this.element.set(element);
    }
    return element;
  }
}

/** Our styles don't reach into the provider's frame, so it gets colours and fonts. */
function cardElementStyle(host: HTMLElement): StripeElementStyle {
  const look = getComputedStyle(host);
  const color = (name: string) => look.getPropertyValue(`--vesk-${name}`).trim();
  return {
    base: {
      fontFamily: look.fontFamily,
      fontSize: '16px',
      fontSmoothing: 'antialiased',
      color: color('text-primary'),
      iconColor: color('text-muted'),
      '::placeholder': { color: color('text-muted') },
    },
    invalid: { color: color('red'), iconColor: color('red') },
  };
}
