import { Injectable, inject } from '@angular/core';
import { EventsService } from '~/core/events/events-service';
import { Viewer } from '~/core/session/viewer';
import { keepLocally } from '~/core/storage/keep-locally';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { WrapperLocalStorageService } from '~/core/storage/wrapper-local-storage-service';
import { type AccountType, hasRentalTerms } from '~/models/account-type';
import type { Address } from '~/models/address';
import type { ClientSettings } from '~/models/client-settings';
import type { MeRecord } from '~/models/me-record';

/**
 * Keeps on the device what menus and guards need to know of the account before anything has loaded. Methods that take a
 * record from the back end return it, even if the device is full.
 */
@Injectable({ providedIn: 'root' })
export class AccountMirror {
  private readonly storage = inject(VeskStorage);
  private readonly device = inject(WrapperLocalStorageService);
  private readonly events = inject(EventsService);
  private readonly viewer = inject(Viewer);

  async account(record: MeRecord): Promise<MeRecord> {
    const { customer_account: account, current_user: user } = record;
    const { background, logo } = account.white_label_data ?? {};
    this.device.attempt(() => {
      this.accountType(account.account_type);
      this.viewer.remember({
        customer_id: account.id,
        user_id: user.id,
        customer_name: user.name,
        user_role: user.role,
      });
      keepLocally('advancedMode', account.advanced_mode);
      keepLocally('customer_email', user.email);
      if (account.account_name) keepLocally('companyName', account.account_name);
      keepLocally('custom.background', background?.includes('#') ? background : null);
      keepLocally('custom.logo', logo === 'nil' ? null : logo);
    });
    await this.save({ isFirstBooking: account.first_booking });
    this.events.publish('updateMenu');
    this.events.publish('updateBackground');
    return record;
  }

  async settings(settings: ClientSettings): Promise<ClientSettings> {
    const { profile, billing } = settings;
    this.device.attempt(() => {
      this.accountType(profile.account_type);
      keepLocally('clientEmail', profile.email);
      keepLocally('firstName', profile.first_name);
      keepLocally('lastName', profile.last_name);
    });
    await this.save({
      phoneNumber: profile.phone,
      billingType: billing?.charge.type,
      showBilling: billing?.hide_billing_history === 'false',
    });
    return settings;
  }

  properties(properties: Address[]): Address[] {
    this.device.attempt(() =>
      this.viewer.remember({
        hasAtLeastOneAddress: properties.length > 0,
        hasMoreThanOneAddress: properties.length > 1,
      }),
    );
    return properties;
  }

  /** Keeps the flags that decide on prices and frequencies. */
  setAccountTypeStorage(type: AccountType): void {
    keepLocally('airbnb', hasRentalTerms(type) || null);
    keepLocally('company', type === 'company' || null);
  }

  private async save(values: Record<string, unknown>): Promise<void> {
    const writes = Object.entries(values).map(([key, value]) => this.storage.save(key, value));
    await Promise.allSettled(writes);
  }

  private accountType(type: AccountType): void {
    this.viewer.remember({ accountType: type, isRentalClient: type === 'rental' });
    this.setAccountTypeStorage(type);
  }
}
