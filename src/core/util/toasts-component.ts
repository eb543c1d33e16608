import { Component, effect, signal, viewChild } from '@angular/core';
import { type Observable, take, timer } from 'rxjs';
import { TopLayerDirective } from '../loading/top-layer-directive';
import { newestModalOpening } from '../modal/open-modals';
import { TranslatePipe } from '../translation/translate-pipe';

export type ToastKind = 'error' | 'info' | 'success' | 'warning';

interface Toast {
  kind: ToastKind;
  message: string;
}

const ICONS: Record<ToastKind, string> = {
  error: 'alert-circle-outline',
  info: 'information-circle-outline',
  success: 'checkmark-circle-outline',
  warning: 'alert-circle-outline',
};

/** The toasts on the screen. The element stays in the page, so that screen readers hear what is added to it. */
@Component({
  selector: 'app-toasts',
  imports: [TopLayerDirective, TranslatePipe],
  template: `
    <div appTopLayer class="toasts">
      @for (toast of toasts(); track toast) {
        <div
          class="toast"
          [class]="'toast-' + toast.kind"
          [attr.role]="toast.kind === 'error' ? 'alert' : null"
        >
          <span class="icon" [style.mask-image]="icon(toast)"></span>
          <span class="message">{{ toast.message }}</span>
          <button type="button" [attr.aria-label]="'Close' | translate" (click)="close(toast)"></button>
        </div>
      }
    </div>
  `,
  styleUrl: './toasts-component.scss',
  host: { 'aria-live': 'polite' },
})
export class ToastsComponent {
  protected readonly toasts = signal<readonly Toast[]>([]);
  private readonly layer = viewChild.required(TopLayerDirective);

  constructor() {
    // What led to a modal is still to be read above it.
    effect(() => {
      if (newestModalOpening()) this.layer().lift();
    });
  }

  add(kind: ToastKind, message: string, duration: number | Observable<unknown>): void {
    const toast = { kind, message };
    // Several requests that fail for one reason say it once.
    this.toasts.update((others) => [...others.filter((other) => other.message !== message), toast]);
    this.layer().lift();
    (typeof duration === 'number' ? timer(duration) : duration)
      .pipe(take(1))
      .subscribe(() => this.close(toast));
  }

  closeLast(): void {
    this.toasts.update((toasts) => toasts.slice(0, -1));
  }

  protected close(toast: Toast): void {
    this.toasts.update((toasts) => toasts.filter((other) => other !== toast));
  }

  protected icon(toast: Toast): string {
    return `url(assets/svg/${ICONS[toast.kind]}.svg)`;
  }
}
