import type { Type } from '@angular/core';
import { inject, Injectable, Injector } from '@angular/core';
import type { ModalOptions } from './modal-options';

/**
 * Opens a component as a modal. Resolves with what it passes to `ModalRef.close`, or with nothing if the modal was
 * dismissed. The component's code is loaded when needed:
 *
 *     const times = await this.modals.open<Times>(
 *       import('./more-times-modal').then((m) => m.MoreTimesModal),
 *       { label: 'Select Times', params: { firstTime }, narrow: 'page' },
 *     );
 */
@Injectable({ providedIn: 'root' })
export class ModalService {
  private readonly injector = inject(Injector);

  async open<R>(
    component: Type<unknown> | Promise<Type<unknown>>,
    options: ModalOptions,
  ): Promise<R | undefined> {
    const [{ ModalOpener }, type] = await Promise.all([import('./modal-opener'), component]);
    return this.injector.get(ModalOpener).open<R>(type, options);
  }
}
