import type { ConnectedPosition, OverlayRef } from '@angular/cdk/overlay';
import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  type ElementRef,
  input,
  model,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { closeOnBack } from '~/core/navigation/close-on-back';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { isTouch } from '../../elements/select/is-touch';
import { CdkConnectedOverlay } from './connected-overlay';
import { CdkTrapFocus } from './trap-focus';

const GAP = 4;
/** The places to try: below or above the button, in line with its start or its end. */
const POSITIONS = (['start', 'end'] as const).flatMap((side): ConnectedPosition[] => [
  { originX: side, overlayX: side, originY: 'bottom', overlayY: 'top', offsetY: GAP },
  { originX: side, overlayX: side, originY: 'top', overlayY: 'bottom', offsetY: -GAP },
]);
const CHOICE = '[role^="menuitem"], [role="option"]';
const CHOSEN = '[aria-checked="true"], [aria-selected="true"], [aria-current="true"]';

/**
 * A panel beside the element that opened it: a menu, a group of choices, perhaps below a search box, or a small dialog.
 * In a menu or group, the arrow keys move through the buttons. A choice, Escape, Tab or a press outside closes the
 * panel and brings the focus back. A dialog handles its keys itself.
 */
@Component({
  selector: 'vesk-popover',
  imports: [CdkConnectedOverlay, CdkTrapFocus, TranslatePipe],
  templateUrl: './popover-component.html',
  styleUrl: './popover-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PopoverComponent {
  /** The button that opens the panel, or an element that holds it. */
  readonly origin = input.required<HTMLElement>();
  readonly isOpen = model(false);
  readonly panelRole = input<'menu' | 'group' | 'dialog'>('menu');
  readonly label = input('');
  /** How many buttons stand side by side. */
  readonly columns = input(1);

  protected readonly positions = POSITIONS;
  /** Lists are at least as wide as the box that opens them. */
  protected readonly leastWidth = computed(() =>
    this.isOpen() && this.panelRole() !== 'dialog' ? this.origin().offsetWidth : 0,
  );
  /** True once somebody reaches for the button: loads the panel's code. */
  protected readonly isNear = signal(false);
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  private readonly overlay = viewChild<{ overlayRef: OverlayRef }>('overlay');

  constructor() {
    closeOnBack(this.isOpen, () => this.isOpen.set(false));
    effect((onCleanup) => {
      const leaving = new AbortController();
      for (const event of ['pointerenter', 'focusin']) {
        this.origin().addEventListener(event, () => this.isNear.set(true), { signal: leaving.signal });
      }
      onCleanup(() => leaving.abort());
    });
    afterRenderEffect(() => {
      const panel = this.panel()?.nativeElement;
      if (!panel) return;
      const chosen = panel.querySelector<HTMLElement>(CHOSEN);
      chosen?.scrollIntoView({ block: 'nearest' });
      const box = isTouch() ? null : panel.querySelector('input');
      (box ?? chosen ?? panel.querySelector('button'))?.focus({ preventScroll: true });
    });
    // Places the panel anew if content that comes late makes it larger than its room.
    afterRenderEffect((onCleanup) => {
      const panel = this.panel()?.nativeElement;
      if (!panel) return;
      const size = new ResizeObserver(() => {
        const { top, bottom, left, right } = panel.getBoundingClientRect();
        const isCutOff = top < 0 || bottom > innerHeight || left < 0 || right > innerWidth;
        if (isCutOff) this.overlay()?.overlayRef.updatePosition();
      });
      size.observe(panel);
      onCleanup(() => size.disconnect());
    });
  }

  protected choose(event: Event): void {
    if ((event.target as Element).closest(CHOICE)) this.isOpen.set(false);
  }

  protected closed(): void {
    this.isOpen.set(false);
    // Brings the focus back, unless the person has pressed another control.
    if (document.activeElement === document.body) this.focusOrigin();
  }

  protected move(event: KeyboardEvent): void {
    const panel = this.panel()?.nativeElement;
    if (!panel || this.panelRole() === 'dialog') return;
    if (event.key === 'Tab') {
      // From the button, the browser goes on to the next control.
      this.focusOrigin();
      this.isOpen.set(false);
      return;
    }

    const buttons = [...panel.querySelectorAll<HTMLElement>('button:not([tabindex="-1"])')];
    const searchBox = panel.querySelector('input');
    const current = buttons.indexOf(document.activeElement as HTMLElement);
    const isInList = current >= 0;
    const next: Record<string, number | undefined> = {
      ArrowDown: isInList ? current + this.columns() : 0,
      ArrowUp: current - this.columns(),
      // In the search box, these keys move the caret.
      ...(isInList && { ArrowRight: current + 1, ArrowLeft: current - 1, Home: 0, End: buttons.length - 1 }),
    };
    const index = next[event.key];
    if (index === undefined) return;
    event.preventDefault();
    (index < 0 && searchBox ? searchBox : buttons.at(index % buttons.length))?.focus();
  }

  private focusOrigin(): void {
    const origin = this.origin();
    // Does not scroll back: the choice may have scrolled the page.
    (origin.querySelector('button') ?? origin).focus({ preventScroll: true });
  }
}
