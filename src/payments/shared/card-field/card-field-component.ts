import { Component, inject, output, viewChild } from '@angular/core';
import { LocalCardComponent } from '../../card-field/local-card-component';
import { ProviderCardComponent } from '../../card-field/provider-card-component';
import { StripeProvider } from '../../stripe-provider';
import type { CardToken } from './card-token';

/**
 * The only place where a card number is typed. The number never leaves this field; a page gets a token:
 *
 *     <app-card-field (problem)="error.set($event)" />
 *
 *     private readonly cardField = viewChild.required(CardFieldComponent);
 *     const token = await this.cardField().createToken();
 *     await this.cards.saveCard({ token, primary_payment_method: true });
 */
@Component({
  selector: 'app-card-field',
  imports: [LocalCardComponent, ProviderCardComponent],
  template: `
    @if (hasProvider) {
      <app-provider-card #entry (problem)="problem.emit($event)" />
    } @else {
      <app-local-card #entry (problem)="problem.emit($event)" />
    }
  `,
  styles: ':host { display: block; }',
  // Session recordings leave out elements with this class.
  host: { class: 'ph-no-capture' },
})
export class CardFieldComponent {
  /** What is wrong with the typed card. Empty once nothing is. */
  readonly problem = output<string>();

  protected readonly hasProvider = inject(StripeProvider).hasKey;
  private readonly entry = viewChild.required<LocalCardComponent | ProviderCardComponent>('entry');

  /** Whether nothing is typed yet. */
  isEmpty(): boolean {
    return this.entry().isEmpty();
  }

  /** Fails with a message for the person if the card is incomplete or wrong. */
  async createToken(): Promise<CardToken> {
    return this.entry().createToken();
  }
}
