/*
 * Offers the cards of a checklist as checkboxes but keeps no choice of its own: the parent passes
 * in `chosen`, and a press only reports the card through `toggled`.
 */
import { Component, inject, input, output } from '@angular/core';
import { ToDosProvider } from '~/checklists/shared/to-dos-provider';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';

/** The cards of a ticked checklist, on which the item can be counted. */
@Component({
  selector: 'app-counting-cards',
  imports: [CheckboxComponent, LoadErrorComponent, TranslatePipe],
  template: `
    @if (cards() ?? detail.data(); as cards) {
      @for (card of cards; track card.id) {
        <vesk-checkbox
          [items]="[{ value: card.id, viewValue: card.name, isName: true }]"
          [checked]="chosen().includes(card.id)"
          (checkedChange)="toggled.emit(card.id)"
        />
      } @empty {
        <span class="helper-inline">{{ 'Please add a card to this checklist.' | translate }}</span>
      }
    } @else {
      <vesk-load-error [query]="detail" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 4px;
      padding-left: 28px;
    }
  `,
})
export class CountingCardsComponent {
  private readonly toDos = inject(ToDosProvider);

  readonly listId = input.required<number>();
  /** The cards, if they are known. Otherwise they are read. */
  readonly cards = input<readonly { id: number; name: string }[]>();
  /**
   * The ticks follow this list, so the parent has to update it after `toggled`.
   */
  readonly chosen = input.required<readonly number[]>();
  /**
   * Carries just the card's id, not whether it is now ticked; the parent tells that from `chosen`.
   */
  readonly toggled = output<number>();

  /**
   * An empty `cards` list counts as known: nothing is read and the hint to add a card appears.
   */
  protected readonly detail = query(() => (this.cards() ? null : this.toDos.getListDetail(this.listId())));
}
