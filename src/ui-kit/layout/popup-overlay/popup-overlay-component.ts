import { CdkTrapFocus } from '@angular/cdk/a11y';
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
import { TopLayerDirective } from '~/core/loading/top-layer-directive';
import { BackdropDirective } from '~/core/modal/backdrop-directive';
import { closeOnBack } from '~/core/navigation/close-on-back';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { IconComponent } from '../icon/icon-component';

/** A sheet dragged further than this closes. */
const DISMISS_THRESHOLD = 100;

/**
 * Shows its content above the page, as a dialog in the middle or as a sheet at the bottom that can be swiped away.
 * It never closes itself: the page answers `closed` by setting `isOpen` to false.
 */
@Component({
  selector: 'vesk-popup-overlay',
  imports: [BackdropDirective, CdkTrapFocus, IconComponent, TopLayerDirective, TranslatePipe],
  templateUrl: './popup-overlay-component.html',
  styleUrl: './popup-overlay-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '(document:keydown.escape)': 'escape($event)' },
})
export class PopupOverlayComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly isOpen = input(false, { transform: booleanAttribute });
  readonly title = input('');
  readonly position = input<'center' | 'bottom'>('center');
  readonly maxHeight = input('85vh');
  /** Only for the dialog: a sheet is as wide as the window. */
  readonly maxWidth = input('420px');
  readonly showCloseButton = input(true, { transform: booleanAttribute });
  readonly closeOnBackdropClick = input(true, { transform: booleanAttribute });
  readonly swipeToDismiss = input(true, { transform: booleanAttribute });
  readonly closed = output<void>();

  private readonly startY = signal<number | null>(null);
  protected readonly isDragging = computed(() => this.startY() !== null);
  protected readonly dragOffset = signal(0);
  protected readonly opacity = computed(() =>
    this.dragOffset() ? Math.max(0.5, 1 - this.dragOffset() / (2 * DISMISS_THRESHOLD)) : null,
  );

  constructor() {
    closeOnBack(this.isOpen, () => this.closed.emit());
  }

  protected escape(event: Event): void {
    // Leaves the key to an open menu or calendar inside, which has handled it, or to a modal above.
    if (!this.isOpen() || event.defaultPrevented || this.element.closest('[inert]')) return;
    event.preventDefault();
    this.closed.emit();
  }

  protected startDrag(event: TouchEvent, body: HTMLElement): void {
    if (this.position() !== 'bottom' || !this.swipeToDismiss()) return;
    // If the content is scrolled down, the finger first scrolls it back.
    if (body.scrollTop > 0 && body.contains(event.target as Node)) return;
    this.startY.set(event.touches[0]?.clientY ?? null);
  }

  protected drag(event: TouchEvent): void {
    const startY = this.startY();
    if (startY !== null) this.dragOffset.set(Math.max(0, (event.touches[0]?.clientY ?? 0) - startY));
  }

  protected endDrag(mayClose: boolean): void {
    if (mayClose && this.dragOffset() > DISMISS_THRESHOLD) this.closed.emit();
    this.startY.set(null);
    this.dragOffset.set(0);
  }
}
