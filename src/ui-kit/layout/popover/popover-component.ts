import type { ConnectedPosition } from '@angular/cdk/overlay';
import {
  afterRenderEffect,
  Component,
  effect,
  type ElementRef,
  input,
  model,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CdkConnectedOverlay } from './connected-overlay';

const GAP = 4;
/** Below the button, else above it; from its start, else from its end. */
const POSITIONS = (['start', 'end'] as const).flatMap((side): ConnectedPosition[] => [
  { originX: side, overlayX: side, originY: 'bottom', overlayY: 'top', offsetY: GAP },
  { originX: side, overlayX: side, originY: 'top', overlayY: 'bottom', offsetY: -GAP },
]);
const CHOICE = '[role^="menuitem"], [role="option"]';

/**
 * A panel of buttons that hangs on the element which opened it. The arrow keys move through them; a choice, Escape,
 * Tab and a press outside close it and bring the focus back.
 */
@Component({
  selector: 'vesk-popover',
  imports: [CdkConnectedOverlay, TranslatePipe],
  templateUrl: './popover-component.html',
  styleUrl: './popover-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PopoverComponent {
  /** The button that opens the panel, or an element that holds it. */
  readonly origin = input.required<HTMLElement>();
  readonly isOpen = model(false);
  readonly panelRole = input<'menu' | 'group'>('menu');
  readonly label = input('');
  /** How many buttons stand side by side. */
  readonly columns = input(1);

  protected readonly positions = POSITIONS;
  /** The code that places the panel comes as soon as somebody reaches for it. */
  protected readonly isNear = signal(false);
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');

  constructor() {
    effect((onCleanup) => {
      const leaving = new AbortController();
      for (const event of ['pointerenter', 'focusin']) {
        this.origin().addEventListener(event, () => this.isNear.set(true), { signal: leaving.signal });
      }
      onCleanup(() => leaving.abort());
    });
    afterRenderEffect(() => {
      const panel = this.panel()?.nativeElement;
      const first = panel?.querySelector<HTMLElement>('[aria-checked="true"], [aria-selected="true"]');
      (first ?? panel?.querySelector('button'))?.focus({ preventScroll: true });
    });
  }

  protected choose(event: Event): void {
    if ((event.target as Element).closest(CHOICE)) this.isOpen.set(false);
  }

  protected closed(): void {
    this.isOpen.set(false);
    // Whoever pressed elsewhere has moved the focus there already.
    if (document.activeElement === document.body) this.focusOrigin();
  }

  protected move(event: KeyboardEvent): void {
    if (event.key === 'Tab') {
      // The browser goes on from here to the next control of the page.
      this.focusOrigin();
      this.isOpen.set(false);
      return;
    }

    const buttons = [...(this.panel()?.nativeElement.querySelectorAll('button') ?? [])];
    const current = buttons.indexOf(document.activeElement as HTMLButtonElement);
    const next: Record<string, number | undefined> = {
      ArrowDown: current + this.columns(),
      ArrowUp: current - this.columns(),
      ArrowRight: current + 1,
      ArrowLeft: current - 1,
      Home: 0,
      End: -1,
    };
    const index = next[event.key];
    if (index === undefined) return;
    event.preventDefault();
    buttons.at(index % buttons.length)?.focus();
  }

  private focusOrigin(): void {
    const origin = this.origin();
    (origin.querySelector('button') ?? origin).focus();
  }
}
