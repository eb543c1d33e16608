import { booleanAttribute, Component, computed, effect, input, untracked } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../image/image-component';
import { ChoiceComponent } from '../select/choice-component';
import { SelectComponent } from '../select/select-component';

/** A small drop-down that narrows the list below it or chooses a view. */
@Component({
  selector: 'vesk-filter',
  imports: [ChoiceComponent, ImageComponent, TranslatePipe],
  templateUrl: './filter-component.html',
  styleUrl: './filter-component.scss',
  host: { '[class.fit-content]': 'fitContent()' },
})
export class FilterComponent extends SelectComponent {
  readonly showLabels = input(false, { transform: booleanAttribute });
  readonly fitContent = input(false, { transform: booleanAttribute });
  readonly initValue = input<unknown>();
  /** A later choice by the page. It replaces the person's choice. */
  readonly newValue = input<unknown>();

  /** Forms ignore a filter: it holds no entry to lose. */
  protected override readonly enclosingForm = null;
  override readonly hasLabel = computed(() => this.showLabels() && !!this.label());

  constructor() {
    super();
    effect(() => {
      const value = this.newValue() ?? this.initValue();
      // Setting `value` also reads it. Without `untracked`, this effect would run after each choice and undo it.
      if (value !== undefined && value !== null) untracked(() => (this.value = value));
    });
  }
}
