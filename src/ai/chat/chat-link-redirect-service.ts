import { inject, Injectable } from '@angular/core';
import { isNotFound } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';
import { actionLinkOf } from '~/messages/shared/links/action-links';
import { SharedLinkService } from '~/messages/shared/links/shared-link-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ACTION_PAGES, type ActionPageParams } from '../shared-link/action-pages';

const AUTO_OPEN = 'autoOpenExpandableChat';

/** Opens a link of a message: inside the application if it has a page for the link, otherwise outside. */
@Injectable({ providedIn: 'root' })
export class ChatLinkRedirectService {
  private readonly panel = inject(RightSidePanelService);
  private readonly sharedLinks = inject(SharedLinkService);
  private readonly util = inject(UtilService);

  async handleLink(address: string): Promise<{ handled: boolean }> {
    const kind = actionLinkOf(address);
    if (!kind || kind.key === 'claim-job') {
      await this.util.openUrl(address);
      return { handled: false };
    }
    localStorage.setItem(AUTO_OPEN, 'true');
    const uuid = kind.uuidPattern?.exec(address)?.[1];
    await (uuid ? this.handleSharedLink(address, uuid) : this.handleMyProLink(address));
    return { handled: true };
  }

  /** Reads, and removes, the device's note that the floating chat is to open. */
  takeAutoOpen(): boolean {
    const isWanted = localStorage.getItem(AUTO_OPEN) === 'true';
    localStorage.removeItem(AUTO_OPEN);
    return isWanted;
  }

  private handleMyProLink(address: string): Promise<void> {
    const proId = Number(/\/my-pro\/(\d+)/.exec(address)?.[1]);
    return this.panel.navigateTo(`my-pro/${proId}`, { backPage: 'chat' });
  }

  private async handleSharedLink(address: string, uuid: string): Promise<void> {
    let params: ActionPageParams;
    try {
      params = { uuid, sharedLink: await this.sharedLinks.getSharedLink(uuid) };
    } catch (error) {
      return this.util.showError(
        isNotFound(error) ? 'This link is no longer available.' : 'Something went wrong. Please try again.',
      );
    }
    const { expired, action_type } = params.sharedLink.shared_link_data;
    if (expired) return this.util.showError('This link has expired.');
    const page = ACTION_PAGES.get(action_type);
    await (page ? this.panel.navigateTo(page, { ...params }, { only: true }) : this.util.openUrl(address));
  }
}
