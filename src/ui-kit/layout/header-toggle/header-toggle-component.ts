import { Component, computed, input, linkedSignal, output, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';

/** A choice between a few views, for headers. */
@Component({
  selector: 'vesk-header-toggle',
  imports: [TranslatePipe],
  template: `
    @for (option of options(); track option.value) {
      <button
        type="button"
        [class.selected]="option.value === selectedOption()"
        [attr.aria-pressed]="option.value === selectedOption()"
        (click)="selectOption(option)"
      >
        <span>{{ option.viewValue | translate }}</span>
      </button>
    }
  `,
  styleUrl: './header-toggle-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { role: 'group' },
})
export class HeaderToggleComponent<T extends SelectItem['value']> {
  readonly options = input<SelectItem<T>[]>([]);
  readonly defaultOption = input<T | null>();
  readonly optionSelected = output<T>();

  private readonly given = computed(() => this.defaultOption() || this.options()[0]?.value);
  /** The option that was pressed, or that the page has given since. */
  protected readonly selectedOption = linkedSignal(this.given);

  protected selectOption(option: SelectItem<T>): void {
    this.selectedOption.set(option.value);
    this.optionSelected.emit(option.value);
  }
}
