import { Injectable, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { MAIN_PAGES } from '~/core/navigation/kept-pages';
import { PageFinder } from '~/core/navigation/page-finder';
import type { PageValues } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { AttentionLine, JobLine } from './property-summary';

/** A page with what it opens on. */
export interface Target {
  path: string;
  values?: PageValues;
}

/** Where the lines and buttons of a property lead. Null: that page is not built yet, and nothing leads there. */
@Injectable({ providedIn: 'root' })
export class PropertyActions {
  private readonly pages = inject(PageFinder);
  private readonly navCtrl = inject(CustomNavController);
  private readonly windowService = inject(WindowService);
  private readonly panel = inject(RightSidePanelService);

  /** Whether the AI chat is there to be asked. */
  readonly canAsk = this.pages.isBuilt('chat');

  booking(addressId: number): Target | null {
    const isRental = localStorage.getItem('isRentalClient') === 'true';
    const values = { addressId, bookingType: 'add_job' };
    return this.built({ path: isRental ? 'select-category' : 'book-job', values });
  }

  editor(addressId: number): Target | null {
    return this.built({ path: `edit-property/${addressId}` });
  }

  nextJob(addressId: number, { id }: JobLine): Target | null {
    return this.built({ path: `job/${addressId}/${id}` });
  }

  lastJob(addressId: number, { id, isPrivate }: JobLine): Target | null {
    return this.built({
      path: `${isPrivate ? 'past-private-job' : 'past-job'}/${id}`,
      values: { addressId },
    });
  }

  attention(addressId: number, { kind, id }: AttentionLine): Target | null {
    switch (kind) {
      case 'cleaning':
        return this.booking(addressId);
      case 'issue':
        return this.built({ path: `maintenance/${addressId}/${id}` });
      case 'inventory':
        return this.built({ path: 'inventory', values: { addressId, lowOnly: true } });
      case 'bills':
        return this.built({ path: 'bills', values: { addressId } });
      case 'maintenance':
        return this.built({ path: 'assets', values: { addressId } });
    }
  }

  async open({ path, values }: Target): Promise<void> {
    if (MAIN_PAGES.includes(path)) await this.navCtrl.navigateForward(path, values);
    else await this.panel.navigateTo(path, values);
  }

  /** Puts a request into the chat's input, for the person to send. */
  async ask(message: string): Promise<void> {
    if (this.windowService.isDesktopRes) this.panel.emitSendMessageAction('prefill', message);
    else await this.navCtrl.navigateForward('chat', { prefillMessage: message });
  }

  private built(target: Target): Target | null {
    return this.pages.isBuilt(target.path) ? target : null;
  }
}
