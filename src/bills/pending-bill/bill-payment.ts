import { computed, signal } from '@angular/core';
import { formatCents } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';
import type {
  DirectPaymentPayload,
  Invoice,
  InvoicePaymentOption,
  InvoicePayPayload,
} from '~/models/invoice';
import type { PaymentMethod } from '~/models/payment-method';
import type { SelectItem } from '~/models/select-item';
import { cardFor } from '~/payments/shared/card-for';
import { totalOwed } from '../bill-facts';

export type HowToPay = 'currentCard' | 'newCard' | 'alreadyPaid';
export type OtherWay = number | 'achDebit';

export interface PaymentTerms {
  bill: Invoice;
  options: readonly InvoicePaymentOption[];
  cards: readonly PaymentMethod[];
}

/** The amounts in cents by the position of their credit, in the order of selection. Null for an empty field. */
type Amounts = ReadonlyMap<number, number | null>;

const cardOnFile = ({ bill, cards }: PaymentTerms) =>
  cardFor(cards, bill.items.at(0)?.service_details?.address?.id);

/** Each credit in turn pays as much as it can. */
function greedyAmounts(bill: Invoice): Amounts {
  const amounts = new Map<number, number>();
  let rest = totalOwed(bill);
  for (const [position, { available_amount }] of (bill.credits_to_use ?? []).entries()) {
    if (rest <= 0) break;
    amounts.set(position, Math.min(available_amount, rest));
    rest -= available_amount;
  }
  return amounts;
}

const preferred = (name: string, isPreferred: boolean) =>
  isPreferred ? translate('{name} (preferred)', { name }) : name;

/** How a bill is about to be paid. Turns the person's choices into the warnings, the next choices and the request. */
export class BillPayment {
  private readonly typed = signal<Amounts | null>(null);
  private readonly picked = signal<HowToPay | null>(null);
  private readonly savedCardId = signal<number | null>(null);
  readonly otherWay = signal<OtherWay | null>(null);

  readonly credits = computed(() => this.terms().bill.credits_to_use ?? []);
  readonly owed = computed(() => totalOwed(this.terms().bill));
  readonly amounts = computed<Amounts>(() => {
    const typed = this.typed();
    if (!typed) return greedyAmounts(this.terms().bill);
    return new Map([...typed].filter(([position]) => position < this.credits().length));
  });
  private readonly creditSum = computed(() =>
    [...this.amounts().values()].reduce<number>((sum, cents) => sum + (cents ?? 0), 0),
  );

  readonly warning = computed(() => {
    const isAbove = (position: number, cents: number) =>
      cents > (this.credits()[position]?.available_amount ?? 0);
    if ([...this.amounts()].some(([position, cents]) => isAbove(position, cents ?? 0))) return 'notEnough';
    return this.creditSum() > this.owed() ? 'tooMuch' : null;
  });
  /** Whether the credit leaves a part to pay. */
  readonly asksHowToPay = computed(() => !this.warning() && this.creditSum() < this.owed());
  readonly question = computed(() => {
    const amount = formatCents(this.owed() - this.creditSum());
    return this.creditSum()
      ? translate('How do you want to pay the remaining {amount} balance?', { amount })
      : translate('How do you want to pay the {amount} balance?', { amount });
  });

  private readonly offered = computed(() =>
    this.terms().options.filter((option) => option.team_payment_option_type.state === 'active'),
  );
  readonly hasCardOnFile = computed(() => !!cardOnFile(this.terms())?.metadata.last4);
  readonly choices = computed(() => {
    const byCard = this.offered().find((option) => option.team_payment_option_type.name === 'Card');
    const last4 = cardOnFile(this.terms())?.metadata.last4;
    const choices: SelectItem<HowToPay>[] = [];
    if (byCard && last4) {
      const name = translate('Use my primary credit card on file (ends in {last4})', { last4 });
      choices.push({ value: 'currentCard', viewValue: preferred(name, byCard.is_preferred) });
    }
    if (byCard) {
      choices.push({
        value: 'newCard',
        viewValue: preferred(translate('Use new card'), byCard.is_preferred && !last4),
      });
    }
    choices.push({ value: 'alreadyPaid', viewValue: 'Other options' });
    return choices;
  });
  /** Null while the form does not ask, or if it offers no card and the person has not chosen yet. */
  readonly howToPay = computed(() => {
    if (!this.asksHowToPay()) return null;
    // If the saved new card is the card on file by now, the choice for that card is selected.
    const picked = this.picked();
    if (picked === 'newCard' && cardOnFile(this.terms())?.id === this.savedCardId()) return 'currentCard';
    return picked ?? this.choices().find(({ value }) => value !== 'alreadyPaid')?.value ?? null;
  });
  readonly needsNewCard = computed(() => this.howToPay() === 'newCard' && this.savedCardId() === null);

  readonly otherWays = computed<SelectItem<OtherWay>[]>(() => [
    ...this.offered()
      .filter((option) => option.team_payment_option_type.name !== 'Card')
      .map(({ team_payment_option_type: { id, name }, is_preferred }) => ({
        value: id,
        viewValue: preferred(translate(name), is_preferred),
      })),
    { value: 'achDebit', viewValue: 'ACH Debit' },
  ]);
  readonly otherOption = computed(() =>
    this.offered().find((option) => option.team_payment_option_type.id === this.otherWay()),
  );
  readonly wantsAch = computed(() => this.howToPay() === 'alreadyPaid' && this.otherWay() === 'achDebit');

  /** Why there is no summary and nothing to charge. Null if there is a summary. */
  readonly notice = computed(() => {
    if (this.warning()) return 'Please select a valid credit amount to see the payment summary.';
    if (this.needsNewCard()) return 'Add your new card to see the payment summary.';
    if (this.wantsAch()) return 'Add credit to view the payment summary.';
    // Without a choice, the summary would charge a card, which this pro does not take.
    if (this.asksHowToPay() && !this.howToPay()) return 'Please select a payment method.';
    return this.howToPay() === 'alreadyPaid' ? 'There will be no payment for your selected option.' : null;
  });

  readonly body = computed<InvoicePayPayload>(() => {
    const id = this.howToPay() === 'newCard' ? this.savedCardId() : null;
    return {
      invoice_id: this.terms().bill.id,
      credits_to_use: [...this.amounts()].flatMap(([position, amount_to_use]) =>
        amount_to_use === null ? [] : { from_type: this.credits()[position]?.from_type ?? '', amount_to_use },
      ),
      ...(this.asksHowToPay() && {
        payment_method: id ? { type: 'payment_method', id } : { type: 'default_payment_method' },
      }),
    };
  });
  /** The request for "Mark as Paid", once a way to pay is chosen. */
  readonly directBody = computed<DirectPaymentPayload | null>(() => {
    const { id, uuid, amount_due } = this.terms().bill;
    const payment_type_id = this.otherOption()?.team_payment_option_type.id;
    return payment_type_id
      ? { invoice_uuid: uuid, payment_type_id, amount: amount_due, invoice_id: id }
      : null;
  });

  constructor(private readonly terms: () => PaymentTerms) {}

  /**
   * Selects the credit, or changes its amount. `undefined` deselects the credit. "Other options" marks the whole bill
   * as paid and uses no credit, so both can't be selected.
   */
  setAmount(position: number, cents: number | null | undefined): void {
    if (this.picked() === 'alreadyPaid') this.picked.set(null);
    const amounts = new Map(this.amounts());
    if (cents === undefined) amounts.delete(position);
    else amounts.set(position, cents);
    this.typed.set(amounts);
  }

  choose(howToPay: HowToPay): void {
    if (howToPay === this.howToPay()) return;
    this.picked.set(howToPay);
    this.otherWay.set(null);
    if (cardOnFile(this.terms())?.id === this.savedCardId()) this.savedCardId.set(null);
    if (howToPay === 'alreadyPaid') this.typed.set(new Map());
    if (howToPay === 'currentCard') this.typed.set(null);
  }

  useSavedCard(id: number): void {
    this.savedCardId.set(id);
    this.picked.set('newCard');
  }
}
