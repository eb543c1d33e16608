import { booleanAttribute, Component, input, signal, ViewEncapsulation } from '@angular/core';

/**
 * A button that floats over the lower right of the column in which it stands. Its first child is the main
 * `vesk-fab-button`; the buttons of `vesk-fab-list` elements come up above it when it is pressed.
 */
@Component({
  selector: 'vesk-fab',
  template: '<div><ng-content select="vesk-fab-list" /><ng-content /></div>',
  styleUrl: './fab-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    '[class.open]': 'open()',
    '[class.has-top]': 'top() != null',
    '[style.--fab-width.px]': 'size()',
    '[style.--fab-top.px]': 'top()',
    '(click)': 'toggle()',
    '(keydown.escape)': 'close($event)',
  },
})
export class FabComponent {
  /** The least width of its buttons in pixels. */
  readonly size = input(115);
  /** How far down the content reaches: on wide windows the button stands right below it. */
  readonly top = input<number | null>();
  /** For a main button that opens no other buttons. */
  readonly disableToggle = input(false, { transform: booleanAttribute });

  readonly open = signal(false);

  protected close(escape: Event): void {
    if (!this.open()) return;
    this.open.set(false);
    // Keeps the panel around the page open.
    escape.preventDefault();
  }

  protected toggle(): void {
    if (!this.disableToggle()) this.open.update((open) => !open);
  }
}
