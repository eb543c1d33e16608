import {
  afterNextRender,
  ApplicationRef,
  createComponent,
  DestroyRef,
  inject,
  Injectable,
  Injector,
  type Type,
} from '@angular/core';
import { liftToTop } from '../loading/top-layer-directive';
import { holdsEntries, Leaving } from '../navigation/leaving';
import { PageLocation } from '../navigation/page-location';
import { PageParams } from '../navigation/page-params';
import { translate } from '../translation/translation-service';
import { FOCUSABLE } from './focusable';
import type { ModalOptions } from './modal-options';
import { ModalRef } from './modal-ref';
import { noteOpenModal } from './open-modals';

interface OpenModal {
  layer: HTMLElement;
  isDismissible: boolean;
  dismiss: () => void;
}

/**
 * The part of `ModalService` that draws the modals. Every visitor's first screen has a modal, so this uses only what
 * browsers offer: a library for dialogs is larger than that screen's whole code.
 */
@Injectable({ providedIn: 'root' })
export class ModalOpener {
  private readonly application = inject(ApplicationRef);
  private readonly injector = inject(Injector);
  private readonly location = inject(PageLocation);
  private readonly leaving = inject(Leaving);
  /** The open modals, the newest last. Only the newest can be used. */
  private modals: readonly OpenModal[] = [];

  constructor() {
    const onKey = (event: KeyboardEvent) => this.closeOnEscape(event);
    window.addEventListener('keydown', onKey);
    inject(DestroyRef).onDestroy(() => window.removeEventListener('keydown', onKey));
  }

  async open<R>(component: Type<unknown>, options: ModalOptions): Promise<R | undefined> {
    const { params, dismissible = true, closed } = options;
    if (closed?.aborted) return undefined;

    let close = (_result?: R) => {};
    const result = new Promise<R | undefined>((resolve) => (close = resolve));
    let heedsPressBeside = true;
    const layer = createLayer(options, () => heedsPressBeside && this.dismissNewest());
    const dismiss = () => this.leaving.leave(holdsEntries(layer), () => close());
    const modal = { layer, isDismissible: dismissible, dismiss };
    const ref = new ModalRef<R>(
      close,
      dismiss,
      (isAllowed) => (modal.isDismissible = isAllowed && dismissible),
      (isAllowed) => (heedsPressBeside = isAllowed),
    );
    const content = createComponent(component, {
      environmentInjector: this.application.injector,
      elementInjector: Injector.create({
        parent: this.injector,
        providers: [
          { provide: ModalRef, useValue: ref },
          { provide: PageParams, useValue: new PageParams(params) },
        ],
      }),
    });
    layer.lastElementChild?.append(content.location.nativeElement as Element);
    this.application.attachView(content.hostView);
    closed?.addEventListener('abort', () => close());

    const remove = this.show(modal);
    // The browser's Back closes only the newest modal. If that modal has to stay for a moment, nothing happens. If it
    // can't be closed at all, the page below goes back, once the person gives up what they have entered.
    const leaveSteps = this.location.takeSteps({
      wants: (step) =>
        modal === this.modals.at(-1) && (dismissible || (step === 'back' && holdsEntries(layer))),
      take: () => (dismissible ? this.dismissNewest() : this.leaving.leave(true, () => this.location.back())),
    });
    return result.finally(() => {
      leaveSteps();
      content.destroy();
      remove();
    });
  }

  private show(modal: OpenModal): () => void {
    const opener = document.activeElement;
    const noteClosed = noteOpenModal();
    this.keep([...this.modals, modal]);
    document.body.append(modal.layer);
    // The modal is lifted before the toasts, so that they end up above it.
    liftToTop(modal.layer);
    afterNextRender(() => takeFocus(modal.layer), { injector: this.injector });
    return () => {
      modal.layer.remove();
      noteClosed();
      this.keep(this.modals.filter((other) => other !== modal));
      // What lies below the modal can take the focus only once the page is drawn again.
      afterNextRender(() => giveFocusBack(opener), { injector: this.injector });
    };
  }

  private keep(modals: readonly OpenModal[]): void {
    this.modals = modals;
    for (const modal of modals) modal.layer.inert = modal !== modals.at(-1);
  }

  private dismissNewest(): void {
    const modal = this.modals.at(-1);
    if (modal?.isDismissible) modal.dismiss();
  }

  /** Closes the newest modal, unless a list or menu in it has handled the key. */
  private closeOnEscape(event: KeyboardEvent): void {
    if (event.key === 'Escape' && !event.defaultPrevented && !event.isComposing) this.dismissNewest();
  }
}

/** Creates the elements that cover the window. The modal's component goes into the last of them. */
function createLayer(options: ModalOptions, pressBeside: () => void): HTMLElement {
  const { label, alert, frame = true, width = '480px', narrow = 'centred' } = options;
  const layer = document.createElement('div');
  const backdrop = document.createElement('div');
  const place = document.createElement('div');
  layer.append(backdrop, place);

  layer.className = 'app-modal-layer';
  layer.popover = 'manual';
  layer.tabIndex = -1;
  layer.setAttribute('role', alert ? 'alertdialog' : 'dialog');
  layer.setAttribute('aria-modal', 'true');
  layer.setAttribute('aria-label', translate(label));
  if (alert) layer.setAttribute('aria-describedby', alert);

  backdrop.className = 'app-modal-backdrop';
  backdrop.addEventListener('click', pressBeside);
  if (frame) {
    place.className = `app-modal app-modal-${narrow}`;
    place.style.width = width;
  }
  return layer;
}

/** Focuses the first control, unless the component has focused another. */
function takeFocus(layer: HTMLElement): void {
  const isTaken = () => layer.contains(document.activeElement);
  if (!isTaken()) layer.querySelector<HTMLElement>(FOCUSABLE)?.focus({ preventScroll: true });
  if (!isTaken()) layer.focus();
}

function giveFocusBack(opener: Element | null): void {
  if (document.activeElement === document.body && opener instanceof HTMLElement) {
    opener.focus({ preventScroll: true });
  }
}
