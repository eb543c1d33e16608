import { DestroyRef, Injectable, inject } from '@angular/core';
import { EventsService } from '~/core/events/events-service';
import { ModalService } from '~/core/modal/modal-service';
import { isModalOpen } from '~/core/modal/open-modals';

/** Opens the search over every screen: at an event of the search buttons, and at Ctrl+K or Cmd+K. */
@Injectable({ providedIn: 'root' })
export class GlobalSearch {
  private readonly events = inject(EventsService);
  private readonly modals = inject(ModalService);
  private readonly destroyRef = inject(DestroyRef);
  private isOpen = false;

  start(): void {
    const subscription = this.events.subscribe('global-search:open', () => void this.open());
    const onKey = (event: KeyboardEvent) => {
      // No `toLowerCase`: `key` is missing when a browser fills in a form.
      if (!['k', 'K'].includes(event.key) || !(event.ctrlKey || event.metaKey)) return;
      event.preventDefault();
      if (!isModalOpen()) void this.open();
    };
    window.addEventListener('keydown', onKey);
    this.destroyRef.onDestroy(() => {
      subscription.unsubscribe();
      window.removeEventListener('keydown', onKey);
    });
  }

  private async open(): Promise<void> {
    if (this.isOpen) return;
    this.isOpen = true;
    try {
      await this.modals.open(
        import('./global-search-component').then((file) => file.GlobalSearchComponent),
        { label: 'Search', width: '560px', narrow: 'page' },
      );
    } finally {
      this.isOpen = false;
    }
  }
}
