import {
  booleanAttribute,
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { WindowService } from '~/core/window/window-service';

// Between this width and the narrow windows the side menu takes so much room that pages keep the padding of a phone.
const ROOMY = 884;

/** The body of a page: its padding and its background. */
@Component({
  selector: 'vesk-wrapper',
  template: '<ng-content />',
  styleUrl: './wrapper-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    '[class.desktop]': 'isRoomy()',
    '[class.mobile]': '!isRoomy()',
    '[class.menu]': 'isMenu()',
    '[class.modal]': 'isPanelPage()',
  },
})
export class WrapperComponent {
  private readonly window = inject(WindowService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Whether this is the body of the side menu. */
  readonly isMenu = input(false, { transform: booleanAttribute });
  /** Marks a main page. Pages of the right side panel leave this out. */
  readonly isPrimaryLayer = input(false, { transform: booleanAttribute });
  /** The height in whole pixels, whenever it changes. */
  readonly contentHeight = output<number>();

  protected readonly isRoomy = computed(() => this.window.windowSize > ROOMY);
  protected readonly isPanelPage = computed(
    () => this.window.isDesktopRes && !this.isPrimaryLayer() && !this.isMenu(),
  );

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      let height = -1;
      const observer = new ResizeObserver(() => {
        if (this.element.offsetHeight === height) return;
        height = this.element.offsetHeight;
        this.contentHeight.emit(height);
      });
      observer.observe(this.element);
      destroyRef.onDestroy(() => observer.disconnect());
    });
  }
}
