import { booleanAttribute, Component, computed, effect, input, untracked } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../image/image-component';
import { ChoiceComponent } from '../select/choice-component';
import { SelectComponent } from '../select/select-component';

/** The small drop-down above a list that narrows it or chooses a view. */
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
  /** A choice that the page imposes later on. */
  readonly newValue = input<unknown>();

  /** What narrows a list is nothing that a form could lose. */
  protected override readonly enclosingForm = null;
  override readonly hasLabel = computed(() => this.showLabels() && !!this.label());

  constructor() {
    super();
    effect(() => {
      const value = this.newValue() ?? this.initValue();
      // Setting the value reads it, and a choice of the person's must not bring the page's one back.
      if (value !== undefined && value !== null) untracked(() => (this.value = value));
    });
  }
}
