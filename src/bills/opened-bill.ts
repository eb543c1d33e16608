import { afterNextRender, computed, effect, inject, signal, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { type Query, query } from '~/core/data/query';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { Handover } from '~/core/storage/handover';
import { WindowService } from '~/core/window/window-service';
import type { Invoice } from '~/models/invoice';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { billPath } from './shared/bill-path';
import { InvoicesService } from './shared/invoices-service';
import { tellFailure } from './tell-failure';

export const CANNOT_OPEN =
  'Error fetching invoice, please log in to view the bill if not logged in. {message}';

/** What the bills page takes from the `Handover` under "bills". */
export interface AskedBill {
  invoiceId: string;
}

/**
 * The bill that a page's path names, by `invoice_id` or `uuid`. If the bill belongs on the page for another status,
 * that page takes over. On a wide window, a bill with an id opens beside the list. Call it where `inject()` works.
 */
export function openedBill(belongsHere: (bill: Invoice) => boolean): Query<Invoice> {
  const params = inject(PageParams);
  const invoices = inject(InvoicesService);
  const panel = inject(RightSidePanelService);
  const [invoiceId, uuid] = [params.get<string>('invoice_id'), params.get<string>('uuid')];

  // A guest's list is an example, so no bill opens beside it.
  const hasList = inject(WindowService).isDesktopRes && !inject(AuthState).isGuest();
  if (invoiceId && hasList && !inject(IN_PANEL)()) {
    const navCtrl = inject(CustomNavController);
    inject(Handover).leave('bills', { invoiceId } satisfies AskedBill);
    afterNextRender(() => void navCtrl.navigateRoot('bills'));
    // Keeps the page loading until the list is shown.
    return { ...query<Invoice>(() => null), pending: signal(true) };
  }

  const bill = query(() => (uuid ? invoices.getInvoice(uuid) : invoices.detail(invoiceId ?? '')));
  tellFailure(bill, CANNOT_OPEN);
  effect(() => {
    const found = bill.data();
    if (!found || bill.fetching() || belongsHere(found)) return;
    const path = uuid ? `client-${found.full_paid ? 'paid' : 'pending'}-bill/${uuid}` : billPath(found);
    untracked(() => void panel.replacePage(params, path, params.kept()));
  });
  return bill;
}

/** The recipient of the account's own bill: its company or the named client. Call it where `inject()` works. */
export function recipientOf(ownBill: () => Invoice | undefined) {
  const client = inject(ClientService);
  const settings = query(() => (ownBill() ? client.settings : null));
  return computed(() => {
    const profile = settings.data()?.profile;
    return profile?.account_name || ownBill()?.customer?.name || profile?.first_name;
  });
}
