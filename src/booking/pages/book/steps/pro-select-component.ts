import { Component, computed, inject, output } from '@angular/core';
import { controlOf } from '~/core/forms/control-of';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { FIND_NEW_PRO } from '../../../services/pro-choice';
import { BookChoices } from '../book-choices';

const NEW_PRO = 'new';

/** Chooses a pro of the property, or a new one. Takes no room if the property has no pros. */
@Component({
  selector: 'app-pro-select',
  imports: [SelectComponent],
  template: `
    @if (choices.pros().length) {
      <vesk-select
        icon="assets/svg/person.svg"
        helperText="Pro"
        [items]="items()"
        [form]="field"
        (optionChange)="choose($event)"
      />
    }
  `,
  host: { '[style.display]': 'choices.pros().length ? null : "none"' },
})
export class ProSelectComponent {
  protected readonly choices = inject(BookChoices);

  readonly changed = output();

  protected readonly field = controlOf<number | string>(() => this.choices.pro()?.id ?? NEW_PRO);
  protected readonly items = computed(() => [
    { value: NEW_PRO, viewValue: FIND_NEW_PRO.name },
    ...this.choices.pros().map(({ id, name }) => ({ value: id, viewValue: name, isName: true })),
  ]);

  protected choose(value: number | typeof NEW_PRO): void {
    this.choices.choosePro(value === NEW_PRO ? null : value);
    this.changed.emit();
  }
}
