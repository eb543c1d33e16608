import {
  afterNextRender,
  booleanAttribute,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Classes that shorten the header, each added to the ones before. */
const SHORTER_FORMS = ['no-helpers', 'icons-only'];

/**
 * The bar at the top of a desktop page. The page puts title, chips and buttons into an element with the class
 * "wrappable-container", perhaps grouped in elements with the class "header-parts", and what stays at the right end
 * into "non-wrappable-right-aligned-container". If the room gets short, elements of the class "header-helper"
 * disappear, then the buttons lose their texts, and at last the row wraps. As soon as all but the chips (`headerChips`)
 * fits, only the chips move to a second row.
 */
@Component({
  selector: 'vesk-desktop-header',
  imports: [TranslatePipe],
  template: `
    <div #probe class="header-width"></div>
    <ng-content />
    @if (isLoading()) {
      <div class="header-loading" role="progressbar" [attr.aria-label]="'Loading...' | translate"></div>
    }
  `,
  styleUrl: './desktop-header-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DesktopHeaderComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly isLoading = input(false, { transform: booleanAttribute });

  // Tells the header's width. The header itself gets higher when the row wraps, which would call the observer again.
  private readonly probe = viewChild.required<ElementRef<HTMLElement>>('probe');

  constructor() {
    const width = new ResizeObserver(() => this.checkOverflow());
    const content = new MutationObserver(() => this.checkOverflow());
    afterNextRender(() => {
      width.observe(this.probe().nativeElement);
      content.observe(this.element, { childList: true, characterData: true, subtree: true });
    });
    inject(DestroyRef).onDestroy(() => {
      width.disconnect();
      content.disconnect();
    });
  }

  /** Takes the first form in which everything fits, before the browser draws the next picture. */
  private checkOverflow(): void {
    const row = this.element.querySelector('.wrappable-container');
    if (!row) return;
    const { classList } = this.element;
    const chips = row.querySelector<HTMLElement>('[headerChips]');
    for (let count = 0; count <= SHORTER_FORMS.length; count++) {
      classList.remove('wraps', ...SHORTER_FORMS);
      classList.add(...SHORTER_FORMS.slice(0, count));
      const excess = row.scrollWidth - row.clientWidth;
      if (excess <= 0) return;
      if (excess <= (chips?.offsetWidth ?? 0)) break;
    }
    classList.add('wraps');
  }
}
