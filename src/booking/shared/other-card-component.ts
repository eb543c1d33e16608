import {
  Component,
  ElementRef,
  afterRenderEffect,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardFieldComponent } from '~/payments/shared/card-field/card-field-component';
import { CardService } from '~/payments/shared/card-service';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ADD_CARD, DECLINED_AGAIN, NO_CARD, isDeclined, lacksCard } from './sending/booking-failures';

/**
 * Asks for another card if a booking was refused because of the card. Shows nothing until then:
 *
 *     if (otherCard.isAsked() && !(await otherCard.save(addressId))) return;
 *     await book().catch(async (error) => { if (!(await otherCard.askAfter(error))) throw error; });
 */
@Component({
  selector: 'app-other-card',
  imports: [CardFieldComponent, ErrorMessageComponent, TranslatePipe],
  template: `
    @if (text(); as text) {
      <hr />
      <vesk-error-message [text]="text" />
      <h3 class="field-label-inline">{{ 'Enter Card Information' | translate }}</h3>
      <app-card-field (problem)="problem.emit($event)" />
    }
  `,
  styleUrl: '../services/confirm/confirm-page.scss',
  styles: ':host { display: contents; }',
})
export class OtherCardComponent {
  private readonly cards = inject(CardService);

  /** If this property changes, the question ends: another property's card may work. */
  readonly property = input<number>();
  /** What is wrong with the card, as the person types. Empty once nothing is. */
  readonly problem = output<string>();

  protected readonly text = linkedSignal({ source: this.property, computation: () => '' });
  private readonly field = viewChild(CardFieldComponent);
  private readonly fieldElement = viewChild<CardFieldComponent, ElementRef<HTMLElement>>(CardFieldComponent, {
    read: ElementRef,
  });

  constructor() {
    afterRenderEffect(() => this.fieldElement()?.nativeElement.scrollIntoView({ block: 'nearest' }));
  }

  isAsked(): boolean {
    return !!this.text();
  }

  /** Asks for another card. False if that would not help. */
  async askAfter(error: unknown): Promise<boolean> {
    if (!isDeclined(error) || !(await this.cards.canBecomePrimary())) return false;
    this.text.set(lacksCard(error) ? ADD_CARD : 'Your card was declined. Please update your card here: ');
    return true;
  }

  /** Resolves with whether there is now a card for the booking. */
  @Loading({ bar: true })
  async save(addressId: number, { isPrimary = false } = {}): Promise<boolean> {
    const field = this.field();
    if (!field || field.isEmpty()) {
      this.text.set(NO_CARD);
      return false;
    }
    try {
      await this.cards.saveCardFor(addressId, await field.createToken(), isPrimary);
      this.text.set('');
      return true;
    } catch (error) {
      this.text.set(isDeclined(error) ? DECLINED_AGAIN : errorMessage(error));
      return false;
    }
  }
}
