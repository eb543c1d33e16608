import { booleanAttribute, Component, computed, effect, inject, input, model } from '@angular/core';
import { FormControl } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { choiceText } from '~/ui-kit/elements/select/choice-text';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { parseAddressList } from './property-names';

const ALL = { value: 0, viewValue: 'All Properties' };

/**
 * Narrows a list to one of the account's properties, or to several: `<vesk-property-filter [(propertyIds)]="ids" />`.
 * No id means "All Properties". With a `label` it is a form field, otherwise small enough for a header.
 */
@Component({
  selector: 'vesk-property-filter',
  imports: [FilterComponent, HeaderSelectComponent, SelectComponent],
  template: `
    @if (label()) {
      <vesk-select
        icon="assets/svg/home.svg"
        [label]="label()"
        [multiple]="multiple()"
        [items]="items()"
        [form]="control"
        (optionChange)="choose($event)"
      />
    } @else if (multiple()) {
      <vesk-filter
        fitContent
        multiple
        icon="assets/svg/home.svg"
        label="Property"
        [items]="items()"
        [form]="control"
        (optionChange)="choose($event)"
      />
    } @else {
      <vesk-header-select
        icon="assets/svg/home.svg"
        [placeholder]="text() || 'Property'"
        [items]="items()"
        [form]="control"
        (optionChange)="choose($event)"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    vesk-header-select,
    vesk-filter {
      max-width: min(100%, 260px);
    }
  `,
})
export class PropertyFilterComponent {
  private readonly client = inject(ClientService);

  readonly propertyIds = model<readonly number[]>([]);
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly label = input('');

  private readonly properties = query(() => this.client.properties);
  protected readonly items = computed(() => [ALL, ...parseAddressList(this.properties.data() ?? [])]);
  /** The placeholder for several properties, which were chosen while the window was narrow. */
  protected readonly text = computed(() => choiceText(this.items(), this.propertyIds()));
  protected readonly control = new FormControl<unknown>(ALL.value);

  constructor() {
    effect(() => this.show(this.propertyIds()));
    // Drops properties that are gone: they would hide every row, and the filter does not show them.
    effect(() => {
      if (!this.properties.data() || this.properties.fetching()) return;
      const known = this.propertyIds().filter((id) => this.items().some(({ value }) => value === id));
      if (known.length < this.propertyIds().length) this.propertyIds.set(known);
    });
  }

  protected choose(choice: number | number[]): void {
    const chosen = [choice].flat();
    // "All Properties" and single ones exclude each other; the later tick counts.
    const wantsAll = chosen.includes(ALL.value) && this.propertyIds().length > 0;
    const ids = wantsAll ? [] : chosen.filter((id) => id !== ALL.value);
    if (ids.join() === this.propertyIds().join()) this.show(ids);
    else this.propertyIds.set(ids);
  }

  private show(ids: readonly number[]): void {
    const values = ids.length ? [...ids] : [ALL.value];
    this.control.setValue(this.multiple() || values.length > 1 ? values : values[0]);
  }
}
