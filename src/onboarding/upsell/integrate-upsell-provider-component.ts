/*
 * Gathers answers to two questions in one set of names and sends them to the concierge as a single
 * line of text. Pressing a card toggles its name in the set; saving splits the set again by the
 * two lists, sends the task and then finishes the flow. Any number of answers may be selected for
 * either question.
 */
import { Component, signal } from '@angular/core';
import { ItemCreation } from '~/concierge/shared/requests/item-creation';
import { CONCIERGE_TASK } from '~/concierge/shared/tickets';
import { Steps } from '~/core/data/steps';
import { FormDirective } from '~/core/forms/form-directive';
import { pressAction } from '~/core/util/press-action';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { stepHost } from '../shared/steps/step-host';
import { AnswerCardComponent } from '../steps/answer-card-component';

/**
 * The names are shown, kept in the selection and sent, so no name may occur twice, not even across
 * the two lists: both cards would switch together.
 */
const OFFERS = [
  { name: 'Early check in', description: 'Enable automated handling of early check-in requests.' },
  { name: 'Late check out', description: 'Enable automated handling of late check-out requests.' },
  { name: 'Mid-stay clean', description: 'Enable automated handling of mid-stay clean requests.' },
];
const CHANNELS = [
  { name: 'A digital guidebook' },
  { name: 'A PMS' },
  { name: 'Directly on platform (Airbnb, etc)' },
];

/** Asks which upsells guests are offered, and where they ask for them. The concierge sets them up. */
@Component({
  selector: 'app-integrate-upsell-provider',
  imports: [AnswerCardComponent, ButtonComponent, FormDirective, TextComponent],
  template: `
    <form class="fields" veskForm [alsoChanged]="selected().size > 0">
      <vesk-text header="What do you want to offer?" />
      @for (offer of offers; track offer.name) {
        <app-answer-card
          [name]="offer.name"
          [description]="offer.description"
          [isSelected]="selected().has(offer.name)"
          (choose)="toggle(offer.name)"
        />
      }
      <vesk-text header="How do you want guests to request upsells?" />
      @for (channel of channels; track channel.name) {
        <app-answer-card
          [name]="channel.name"
          [isSelected]="selected().has(channel.name)"
          (choose)="toggle(channel.name)"
        />
      }
      <vesk-button class="primary full-width" text="Save Upsell Settings" [action]="save" />
    </form>
  `,
})
export class IntegrateUpsellProviderComponent {
  private readonly host = stepHost();
  private readonly creation = new ItemCreation();
  private readonly steps = new Steps();

  protected readonly offers = OFFERS;
  protected readonly channels = CHANNELS;
  /**
   * Replaced by a new set on each change, since the signal would not notice a change inside the
   * old one.
   */
  protected readonly selected = signal<ReadonlySet<string>>(new Set());

  /**
   * With "Early check in" and "A PMS" selected, the two parts of the text end in "answers: Early
   * check in" and "answers: A PMS". A question without an answer leaves nothing after its colon.
   */
  protected readonly save = pressAction(async () => {
    // Not translated: the concierge reads it.
    const body = `What do you want to offer answers: ${this.chosenOf(OFFERS)} / How do you want guests to request upsells answers: ${this.chosenOf(CHANNELS)}`;
    await this.steps.runFor('task', body, () =>
      this.creation.send({
        type: CONCIERGE_TASK,
        data: { subject: 'Upsell Settings', body, emails: [], attachments: [] },
      }),
    );
    // Reached only once the task is sent, so a rejected request leaves the steps of this flow
    // open.
    await this.host.finish('upsell', 'Upsell settings saved');
  }, 5000);

  /**
   * A second press on the same name takes it out again.
   */
  protected toggle(name: string): void {
    this.selected.update((names) =>
      names.has(name) ? new Set([...names].filter((other) => other !== name)) : new Set([...names, name]),
    );
  }

  /** The selected names, in the order of the list. */
  private chosenOf(options: readonly { name: string }[]): string {
    // Filters the list rather than reading the set, whose order is that of the presses. "Late
    // check out" pressed before "Early check in" still gives "Early check in, Late check out".
    return options
      .map(({ name }) => name)
      .filter((name) => this.selected().has(name))
      .join(', ');
  }
}
