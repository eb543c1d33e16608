import { Component, inject, output, viewChild } from '@angular/core';
import { LocalCardComponent } from '../../card-field/local-card-component';
import { ProviderCardComponent } from '../../card-field/provider-card-component';
import { StripeProvider } from '../../stripe-provider';
import type { CardToken } from './card-token';

/**
 * The one place where a card is typed. The number never leaves it; a page gets a token:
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
  // Session recordings leave out what has this class.
  host: { class: 'ph-no-capture' },
})
export class CardFieldComponent {
  /** What is wrong with the input as one types; empty once nothing is. */
  readonly problem = output<string>();

  protected readonly hasProvider = inject(StripeProvider).hasKey;
  private readonly entry = viewChild.required<LocalCardComponent | ProviderCardComponent>('entry');

  /** Nothing is typed yet. */
  isEmpty(): boolean {
    return this.entry().isEmpty();
  }

  /** Fails with a message for the person when the card is incomplete or wrong. */
  async createToken(): Promise<CardToken> {
    return this.entry().createToken();
  }
}
