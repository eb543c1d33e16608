import { Component, computed, input, output, signal, ViewEncapsulation } from '@angular/core';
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

  private readonly pressed = signal<T | undefined>(undefined);
  protected readonly selectedOption = computed(
    () => this.pressed() ?? (this.defaultOption() || this.options()[0]?.value),
  );

  protected selectOption(option: SelectItem<T>): void {
    this.pressed.set(option.value);
    this.optionSelected.emit(option.value);
  }
}
