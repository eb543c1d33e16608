import {
  afterRenderEffect,
  Component,
  effect,
  type ElementRef,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  alertCircleOutline,
  checkmarkCircleOutline,
  closeOutline,
  informationCircleOutline,
} from 'ionicons/icons';
import { fromEvent, type Observable, take, timer } from 'rxjs';
import { liftToTop } from '../loading/top-layer-directive';
import { newestModalOpening } from '../modal/open-modals';
import { TranslatePipe } from '../translation/translate-pipe';
import { glyphDrawing } from './glyph-drawing';
import { riseOf } from './toast-place';

export type ToastKind = 'error' | 'info' | 'success' | 'warning';

interface Toast {
  kind: ToastKind;
  message: string;
  /** The last press before the toast. */
  press?: Press;
}

interface Press {
  control: Element;
  at: number;
}

// The icons are part of the code: a toast may be the first to say that there is no connection.
const ICONS: Record<ToastKind | 'close', string> = {
  close: closeOutline,
  error: alertCircleOutline,
  info: informationCircleOutline,
  success: checkmarkCircleOutline,
  warning: alertCircleOutline,
};

/** A click on these counts as a press, but not a click into a text field. */
const PRESSED = 'a, button, [type=checkbox], [type=radio]';

/** A second press within this time, in ms, counts as the same press, as in the UI kit. */
const DOUBLE_PRESS = 500;

/** How often the toasts check what they must not cover, in ms. The page scrolls and changes below them. */
const LOOK_MS = 200;

/** Shows the toasts. The element stays in the page, so that screen readers read what is added to it. */
@Component({
  selector: 'app-toasts',
  imports: [TranslatePipe],
  template: `
    <div #box popover="manual" class="toasts" [style.--rise.px]="rise()">
      @for (toast of toasts(); track toast) {
        <div
          class="toast"
          [class]="'toast-' + toast.kind"
          [attr.role]="toast.kind === 'error' ? 'alert' : null"
        >
          <span class="icon" [style.mask-image]="icon(toast.kind)"></span>
          <span class="message">{{ toast.message }}</span>
          <button type="button" [attr.aria-label]="'Close' | translate" (click)="close(toast)">
            <span class="icon" [style.mask-image]="icon('close')"></span>
          </button>
        </div>
      }
    </div>
  `,
  styleUrl: './toasts-component.scss',
  host: { 'aria-live': 'polite' },
})
export class ToastsComponent {
  protected readonly toasts = signal<readonly Toast[]>([]);
  protected readonly rise = signal(0);
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private press?: Press;

  constructor() {
    // Hears the click before the press does anything.
    fromEvent(document, 'click', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(({ target }) => {
        const control = target instanceof Element && target.closest('a, button, input, select, textarea');
        if (!control) return;
        const [last, now] = [this.press, performance.now()];
        const isRepeated = last?.control === control && now - last.at < DOUBLE_PRESS;
        this.press = { control, at: isRepeated ? last.at : now };
        // Removes the earlier failure of the pressed control, since a press that works may show nothing. Not at the
        // second half of a double press: nobody has read the toast yet.
        if (control.matches(PRESSED) && !isRepeated)
          this.toasts.update((toasts) =>
            toasts.filter(({ kind, press }) => kind !== 'error' || press?.control !== control),
          );
      });

    afterRenderEffect((onCleanup) => {
      if (!this.toasts().length) return;
      const look = () => this.rise.set(riseOf(this.box().nativeElement, this.press?.control));
      look();
      const looking = setInterval(look, LOOK_MS);
      onCleanup(() => clearInterval(looking));
    });

    // A toast may give the reason for a new modal, so the toasts are lifted above it.
    effect(() => {
      if (newestModalOpening() && untracked(this.toasts).length) this.lift();
    });
  }

  add(kind: ToastKind, message: string, duration: number | Observable<unknown>): void {
    const { press } = this;
    const toast = { kind, message, press };
    // A new toast replaces the failure of an earlier press on the same button, but no other failure.
    const isOver = (other: Toast) =>
      other.kind !== 'success' && other.press !== press && other.press?.control === press?.control;
    // Failures of several requests for the same reason are shown once.
    this.toasts.update((others) => [
      ...others.filter((other) => other.message !== message && !isOver(other)),
      toast,
    ]);
    this.lift();
    (typeof duration === 'number' ? timer(duration) : duration)
      .pipe(take(1))
      .subscribe(() => this.close(toast));
  }

  /** Called only once there is a toast: earlier, it would hold up the first screen. */
  private lift(): void {
    liftToTop(this.box().nativeElement);
  }

  closeLast(): void {
    this.toasts.update((toasts) => toasts.slice(0, -1));
  }

  protected close(toast: Toast): void {
    this.toasts.update((toasts) => toasts.filter((other) => other !== toast));
  }

  protected icon(name: ToastKind | 'close'): string {
    return `url("${glyphDrawing(ICONS[name])}")`;
  }
}
