import {
  afterRenderEffect,
  Component,
  ElementRef,
  inject,
  input,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';
import { InitialsIconComponent } from '../initials-icon/initials-icon-component';
import { PopoverComponent } from '../popover/popover-component';

/**
 * A button with three dots that opens a short menu of actions, given as `vesk-drop-down-menu-item` elements. The page
 * can put in another button with the attribute `trigger`.
 */
@Component({
  selector: 'vesk-drop-down-menu',
  imports: [ImageComponent, InitialsIconComponent, PopoverComponent, TranslatePipe],
  templateUrl: './drop-down-menu-component.html',
  styleUrl: './drop-down-menu-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DropDownMenuComponent {
  readonly icon = input<string | null>();
  /** A full name, whose avatar becomes the button. */
  readonly initialsIcon = input<string | null>();
  readonly label = input('More');

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly isOpen = signal(false);

  constructor() {
    afterRenderEffect(() => {
      const button = this.host.querySelector('button');
      button?.setAttribute('aria-haspopup', 'menu');
      button?.setAttribute('aria-expanded', String(this.isOpen()));
    });
  }

  protected toggle(event: Event): void {
    // Keeps the press from the card or row around the menu.
    event.stopPropagation();
    this.isOpen.update((isOpen) => !isOpen);
  }
}
