/*
 * Draws one button for each item and reports a click through `chosen`, without marking the chip
 * itself. The Tab key reaches a single chip of the group, and the arrow keys move the focus from
 * there.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';

/**
 * Keys that aren't listed give undefined, so `move()` leaves them to the browser.
 */
const STEPS: Partial<Record<string, number>> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 };

/**
 * A choice among chips. Only `value` marks a chip, so the page can refuse a press. The arrow keys move without
 * choosing, because a choice often opens what comes next.
 */
@Component({
  selector: 'app-chip-choice',
  imports: [TranslatePipe],
  template: `
    @for (item of items(); track item.value) {
      <button
        type="button"
        role="radio"
        [attr.aria-checked]="item.value === value()"
        [tabindex]="$index === tabStop() ? 0 : -1"
        (click)="chosen.emit(item)"
        (keydown)="move($event)"
      >
        {{ item.viewValue | translate }}
      </button>
    }
  `,
  styleUrl: './chip-choice-component.scss',
  host: { role: 'radiogroup', '[attr.aria-label]': 'label()', '[style.--columns]': 'columns()' },
})
export class ChipChoiceComponent<Item extends SelectItem<string>> {
  readonly items = input.required<readonly Item[]>();
  readonly value = input<string | null>();
  /** Translated, for screen readers. */
  readonly label = input.required<string>();
  readonly columns = input(3);
  readonly chosen = output<Item>();

  /**
   * If no chip matches `value`, `findIndex` gives -1, which becomes 0. Otherwise every chip would
   * have a `tabindex` of -1 and the Tab key would skip the group.
   */
  protected readonly tabStop = computed(() => {
    const index = this.items().findIndex(({ value }) => value === this.value());
    return Math.max(0, index);
  });

  protected move(event: KeyboardEvent): void {
    const step = STEPS[event.key];
    if (!step) return;
    // Keeps the arrow keys from scrolling the page as well.
    event.preventDefault();
    const chip = event.currentTarget as HTMLElement;
    const chips = [...(chip.parentElement?.querySelectorAll<HTMLElement>('button') ?? [])];
    // Wraps around at both ends. With three chips, a step right from the last gives 3 % 3 = 0, and
    // a step left from the first gives -1, which `at()` counts from the end.
    chips.at((chips.indexOf(chip) + step) % chips.length)?.focus();
  }
}
