import { Injectable, inject } from '@angular/core';
import { fromEvent, takeUntil, timer } from 'rxjs';
import { QueryClient } from '~/core/data/query-client';
import { environment } from '~/core/environment/environment';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { UtilService } from '~/core/util/util-service';
import { SYNCED } from '../source-query-keys';
import { type SignIn, vendorAddress } from '../vendors';

const STARTED = 'vendorSignIns';
const LONGEST_SIGN_IN = 30 * 60_000;

interface Started {
  state: string;
  vendor: string;
  time: number;
}

/**
 * Opens a vendor's sign-in page with a random `state`, and recognises the person's return by it, usually in another
 * tab. Without this, a stranger's link could connect the stranger's own account at the vendor.
 */
@Injectable({ providedIn: 'root' })
export class VendorSignIns {
  private readonly storage = inject(VeskStorage);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  /** Call this before awaiting anything: browsers open a tab only right after a press. */
  async start(signIn: SignIn): Promise<void> {
    const bytes = crypto.getRandomValues(new Uint8Array(16));
    const state = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
    const request = signIn.request({
      clientId: environment[`${signIn.key}_client_id`],
      portal: environment.customer_portal,
      isPhoneApp: this.util.isCordova(),
    });
    await this.util.openUrl(`${vendorAddress(signIn)}${request}&state=${state}`);
    // The other tab makes the connection. This tab shows it when the person returns.
    fromEvent(window, 'focus')
      .pipe(takeUntil(timer(LONGEST_SIGN_IN)))
      .subscribe(() => this.queries.invalidate(...SYNCED, ['integrations'], ['remote-access']));
    await this.storage.save(STARTED, [
      ...(await this.underWay()),
      { state, vendor: signIn.key, time: Date.now() },
    ]);
  }

  /** Whether this sign-in was started here. Returns true only once. */
  async redeem({ key }: SignIn, state: string | null): Promise<boolean> {
    const all = await this.underWay();
    const others = all.filter((started) => started.state !== state || started.vendor !== key);
    await this.storage.save(STARTED, others);
    return others.length < all.length;
  }

  private async underWay(): Promise<Started[]> {
    const all = (await this.storage.retrieve<Started[]>(STARTED)) ?? [];
    return all.filter(({ time }) => Date.now() - time < LONGEST_SIGN_IN);
  }
}
