import {
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { IconComponent } from '../icon/icon-component';
import { PopoverComponent } from '../popover/popover-component';

export interface DropdownOption<T> {
  value: T;
  label: string;
  icon?: string;
}

/**
 * A compact choice, for headers. The page passes the chosen value back in `selectedValue`. Content with the attribute
 * `footer` stands below the options.
 */
@Component({
  selector: 'vesk-dropdown-menu',
  imports: [IconComponent, PopoverComponent, TranslatePipe],
  templateUrl: './dropdown-select-menu-component.html',
  styleUrl: './dropdown-select-menu-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DropdownSelectMenuComponent<T> {
  /** A fixed text of the button; without it the button shows the choice. */
  readonly triggerText = input<string | null>('');
  readonly triggerIcon = input('expand_more');
  readonly items = input<DropdownOption<T>[]>([]);
  readonly selectedValue = input<T | null>(null);
  readonly showCheckmarks = input(true, { transform: booleanAttribute });
  readonly placeholder = input('Select...');
  readonly selectItem$ = output<T>();

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly isOpen = signal(false);
  protected readonly displayText = computed(
    () =>
      this.triggerText() ||
      this.items().find(({ value }) => value === this.selectedValue())?.label ||
      this.placeholder(),
  );
}
