import {
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { hexColor, NO_COLOR } from '~/core/util/hex-color';
import { UtilService } from '~/core/util/util-service';
import { PopoverComponent } from '../popover/popover-component';
import { COLOR_PALETTE, PALETTE_COLUMNS } from './color-palette';
import { SAVE_PROPERTY_COLOR } from './save-property-color';
import { TagService } from './tag-service';

/** The colour of a property. A press opens the colours to choose from. */
@Component({
  selector: 'vesk-tag',
  imports: [PopoverComponent, TranslatePipe],
  templateUrl: './tag-component.html',
  styleUrl: './tag-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[style.--tag-color]': 'shownColor()' },
})
export class TagComponent {
  private readonly tags = inject(TagService);
  private readonly util = inject(UtilService);
  private readonly injector = inject(Injector);
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly color = input<string | null>();
  readonly addressId = input<number | null>();
  readonly isSelected = input(false, { transform: booleanAttribute });

  protected readonly palette = COLOR_PALETTE;
  protected readonly columns = PALETTE_COLUMNS;
  // The colours close if a table shows another property here: the person opened them for the property before.
  protected readonly isOpen = linkedSignal({ source: this.addressId, computation: () => false });
  /** The colours are drawn only once the tag is pressed: lists show a tag in every row. */
  protected readonly wasOpened = signal(false);

  private readonly ownColor = linkedSignal<unknown, string | null>({
    source: this.color,
    computation: () => null,
  });
  protected readonly shownColor = computed(() => {
    const addressId = this.addressId();
    const chosen = addressId ? this.tags.chosenColor(addressId) : this.ownColor();
    const color = hexColor(chosen ?? this.color());
    return color && color !== NO_COLOR ? color : '';
  });

  protected toggle(event: Event): void {
    // Keeps the press from the card or row below.
    event.stopPropagation();
    this.wasOpened.set(true);
    this.isOpen.update((isOpen) => !isOpen);
  }

  protected async selectColor(color: string): Promise<void> {
    const addressId = this.addressId();
    if (!addressId) {
      this.ownColor.set(color);
      return;
    }

    const previous = this.shownColor();
    this.tags.updateColor(addressId, color);
    try {
      await this.injector.get(SAVE_PROPERTY_COLOR)(addressId, color);
    } catch (error) {
      // Keeps a colour that was chosen meanwhile.
      if (this.tags.chosenColor(addressId) === color) this.tags.updateColor(addressId, previous);
      this.util.showError(errorMessage(error));
    }
  }
}
