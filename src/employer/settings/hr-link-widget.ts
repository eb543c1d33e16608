import { inject, Injectable } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { ModalService } from '~/core/modal/modal-service';
import { loadScript } from '~/core/util/load-script';

interface VendorWidget {
  initialize(options: { linkToken: string; onSuccess: (publicToken: string) => void }): void;
  openLink(): void;
}

const NOT_LOADED = 'The link to your HR system could not be opened. Please try again.';

/** Lets the employer choose and authorise an HR system: in the vendor's widget, if the deployment names its script. */
@Injectable({ providedIn: 'root' })
export class HrLinkWidget {
  private readonly modals = inject(ModalService);

  /** Resolves once the widget is open. Calls `onSuccess` later, if a system is linked. */
  async open(linkToken: string, onSuccess: (publicToken: string) => void): Promise<void> {
    if (environment.merge_link_script_url) {
      const widget = await loadVendorWidget(environment.merge_link_script_url);
      widget.initialize({ linkToken, onSuccess });
      widget.openLink();
    } else {
      const { LocalHrDialog } = await import('./local-hr-dialog');
      void this.modals
        .open<string>(LocalHrDialog, {
          label: 'Link an HR System',
          params: { linkToken },
          width: '420px',
          narrow: 'sheet',
        })
        .then((publicToken) => publicToken && onSuccess(publicToken));
    }
  }
}

async function loadVendorWidget(address: string): Promise<VendorWidget> {
  // The script runs with all the rights of the page, so its address must be safe.
  if (!/^https:\/\//i.test(address)) throw new Error(NOT_LOADED);
  await loadScript(address, NOT_LOADED);
  const { MergeLink } = window as { MergeLink?: VendorWidget };
  if (!MergeLink) throw new Error(NOT_LOADED);
  return MergeLink;
}
