import { ApplicationRef, createComponent, inject, Injectable, untracked } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { Observable } from 'rxjs';
import { loadingBox, loadingText } from '../loading/loading';
import type { AlertButton } from '../modal/alert-component';
import { ModalService } from '../modal/modal-service';
import { translate } from '../translation/translation-service';
import { WindowService } from '../window/window-service';
import { COPY_FAILED } from './copy-mark';
import { safeAddress } from './safe-address';
import type { ToastKind } from './toasts-component';
import { ToastsComponent } from './toasts-component';
import { writeToClipboard } from './write-to-clipboard';

interface CopyToasts {
  copied?: string;
  /** How long `copied` is shown, in ms. */
  copiedFor?: number;
  failed?: string;
  /** Shown if the browser has no means to copy. */
  byHand?: string;
}

/** Messages, links and the clipboard. Functions that convert values are in the files beside this one. */
@Injectable({ providedIn: 'root' })
export class UtilService {
  private readonly application = inject(ApplicationRef);
  private readonly modals = inject(ModalService);
  private readonly window = inject(WindowService);
  private readonly toasts = this.createToasts();

  /** `duration` is in ms, or an observable that ends the message. */
  showError(message: string, duration: number | Observable<unknown> = 5000): void {
    this.showToast('error', message, duration);
  }

  showInfo(message: string, duration: number | Observable<unknown> = 5000): void {
    this.showToast('info', message, duration);
  }

  showSuccess(message: string, duration = 5000): void {
    this.showToast('success', message, duration);
  }

  showWarning(message: string, duration = 5000): void {
    this.showToast('warning', message, duration);
  }

  closeLastOpenedToast(): void {
    this.toasts.closeLast();
  }

  /** Shows the full-screen "Loading..." box until the caller dismisses it. Prefer `@Loading()` on the method. */
  showLoading(text: string | null = null): { dismiss: () => void } {
    const letGo = loadingBox.hold();
    loadingText.set(text);
    return {
      dismiss: () => {
        letGo();
        loadingText.set(null);
      },
    };
  }

  /** Resolves with the role of the pressed button, or "cancel" if the alert was dismissed. */
  async showAlert(
    header: string,
    message: string,
    backdropDismiss = false,
    buttons: AlertButton[] = [{ text: 'OK', role: 'cancel' }],
  ): Promise<string> {
    const role = await this.modals.open<string>(
      import('../modal/alert-component').then((m) => m.AlertComponent),
      {
        label: header,
        params: { header, message, buttons },
        width: '400px',
        dismissible: backdropDismiss,
        alert: 'app-alert-message',
      },
    );
    return role ?? 'cancel';
  }

  isCordova(): boolean {
    return Capacitor.isNativePlatform();
  }

  isDesktop(): boolean {
    return this.window.isDesktopRes;
  }

  getAppType(): 'native' | 'desktop web' | 'mobile web' {
    if (this.isCordova()) return 'native';
    return this.isDesktop() ? 'desktop web' : 'mobile web';
  }

  getOs(): 'mac' | 'windows' | 'android' | 'ios' | 'other' {
    const agent = navigator.userAgent;
    if (/iPhone|iPad|iPod/.test(agent)) return 'ios';
    if (agent.includes('Android')) return 'android';
    if (agent.includes('Mac OS')) return 'mac';
    return agent.includes('Windows') ? 'windows' : 'other';
  }

  /**
   * Opens an address in a new tab, or in the phone app in the in-app browser. Addresses may come from messages and
   * outside records, so only addresses that cannot run code in this application are opened.
   */
  async openUrl(address: string): Promise<void> {
    const url = safeAddress(address);
    if (!url) {
      this.showError('This link cannot be opened.');
    } else if (this.isCordova() && url.startsWith('http')) {
      const { Browser } = await import('@capacitor/browser');
      await Browser.open({ url });
    } else {
      window.open(url, '_blank', 'noopener');
    }
  }

  /** Copies a text. If the text is still being loaded, pass its promise; its failure reaches the caller. */
  async copyToClipBoard(text: string | Promise<string>, toasts: CopyToasts = {}): Promise<void> {
    const { copied = 'Copied to clipboard', failed = COPY_FAILED, byHand = failed } = toasts;
    const writing = writeToClipboard(text);
    try {
      if (await writing) this.showSuccess(copied, toasts.copiedFor);
      else this.showError(byHand);
    } catch {
      await text;
      this.showError(failed);
    }
  }

  private showToast(kind: ToastKind, message: string, duration: number | Observable<unknown>): void {
    // The message is empty if the failure is shown elsewhere.
    if (!message) return;
    // If an effect shows a toast, a change of the language must not make that effect run again.
    this.toasts.add(
      kind,
      untracked(() => translate(message)),
      duration,
    );
  }

  private createToasts(): ToastsComponent {
    // Outside the root element, which screen readers do not read while a modal is open.
    const hostElement = document.body.appendChild(document.createElement('app-toasts'));
    const component = createComponent(ToastsComponent, {
      hostElement,
      environmentInjector: this.application.injector,
    });
    this.application.attachView(component.hostView);
    component.changeDetectorRef.detectChanges();
    return component.instance;
  }
}
