import type { DialogRef } from '@angular/cdk/dialog';
import { Dialog } from '@angular/cdk/dialog';
import type { Type } from '@angular/core';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { PageParams } from '../navigation/page-params';
import { translate } from '../translation/translation-service';
import type { ModalOptions } from './modal-options';
import { ModalRef } from './modal-ref';
import { noteOpenModal } from './open-modals';

/** The part of `ModalService` that brings the dialog code with it. */
@Injectable({ providedIn: 'root' })
export class ModalOpener {
  private readonly dialogs = inject(Dialog);
  private undoingStep = false;

  constructor() {
    const onStep = (step: PopStateEvent) => this.closeOnBack(step);
    window.addEventListener('popstate', onStep, { capture: true });
    inject(DestroyRef).onDestroy(() => window.removeEventListener('popstate', onStep, { capture: true }));
  }

  async open<R>(component: Type<unknown>, options: ModalOptions): Promise<R | undefined> {
    const { label, params, narrow = 'centred', width = '480px', frame = true } = options;
    const { dismissible = true, alert, closed } = options;
    if (closed?.aborted) return undefined;
    const modal = this.dialogs.open<R>(component, {
      ariaLabel: translate(label),
      role: alert ? 'alertdialog' : 'dialog',
      ariaDescribedBy: alert,
      ...(frame && {
        width,
        maxWidth: 'calc(100vw - 32px)',
        panelClass: ['app-modal', `app-modal-${narrow}`],
      }),
      backdropClass: 'app-modal-backdrop',
      disableClose: !dismissible,
      closeOnNavigation: false,
      providers: (ref: DialogRef<R>) => [
        {
          provide: ModalRef,
          useValue: new ModalRef<R>(
            (result) => ref.close(result),
            (isAllowed) => (ref.disableClose = !(isAllowed && dismissible)),
          ),
        },
        { provide: PageParams, useValue: new PageParams(params) },
      ],
    });
    closed?.addEventListener('abort', () => modal.close());
    const noteClosed = noteOpenModal();
    try {
      return await firstValueFrom(modal.closed, { defaultValue: undefined });
    } finally {
      noteClosed();
    }
  }

  /** Back closes the newest modal only: the step is undone, and neither the router nor the panel hears of it. */
  private closeOnBack(step: PopStateEvent): void {
    const modal = this.dialogs.openDialogs.at(-1);
    if (this.undoingStep) {
      this.undoingStep = false;
    } else if (modal && !modal.disableClose) {
      this.undoingStep = true;
      history.forward();
      modal.close();
    } else {
      return;
    }
    step.stopImmediatePropagation();
  }
}
