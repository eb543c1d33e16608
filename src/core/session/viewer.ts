import { Injectable, type Signal, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import type { AccountType } from '~/models/account-type';
import type { UserRole } from '~/models/user-role';
import { keepLocally } from '../storage/keep-locally';
import { CurrentAddressService } from '../window/current-address-service';

/** What the device knows, by the keys in local storage. */
interface Facts {
  accountType: AccountType;
  guest_view_type: AccountType;
  isRentalClient: boolean;
  user_role: UserRole;
  beta: boolean;
  customer_id: number;
  user_id: number;
  customer_name: string;
  hasAtLeastOneAddress: boolean;
  hasMoreThanOneAddress: boolean;
  isAllAddressesSelected: boolean;
}

/**
 * What the device knows of the person who uses it, so that a screen is right before anything is loaded. It decides
 * what is shown, not what is allowed: the back end checks every right itself. `AuthState` says who is signed in.
 *
 *     protected readonly viewer = inject(Viewer);
 *
 *     @if (viewer.isRental() && viewer.isAdmin()) { … }
 */
@Injectable({ providedIn: 'root' })
export class Viewer {
  private readonly currentAddress = inject(CurrentAddressService);
  private readonly changes = signal(0);

  private readonly ownType = this.text<AccountType>('accountType');
  /** The type that the person chose as a visitor; null if they were never asked. */
  readonly visitorType = this.text<AccountType>('guest_view_type');
  private readonly id = this.text('customer_id');

  /** The account's type, or else a visitor's choice. Null while neither is known. */
  readonly accountType = computed(() => this.ownType() ?? this.visitorType());
  readonly isRental = computed(() => this.flag('isRentalClient') === true);
  readonly role = this.text<UserRole>('user_role');
  /** Whether the user is a group manager. */
  readonly isMember = computed(() => this.role() === 'member');
  /**
   * Whether the user is the owner or an admin. The back end refuses everybody else what concerns the whole account, so
   * pages show them its state without controls. False until the role is known.
   */
  readonly isAdmin = computed(() => !!this.role() && !this.isMember());
  readonly isBeta = computed(() => this.flag('beta') === true);
  readonly accountId = computed(() => Number(this.id()) || null);
  /** The signed-in user. An account may have several users. */
  readonly userId = computed(() => Number(this.read('user_id')) || null);
  /** The name of the signed-in user. */
  readonly name = this.text('customer_name');
  /** Null until the properties have been read once on this device. */
  readonly hasProperties = computed(() => this.flag('hasAtLeastOneAddress'));
  readonly hasSeveralProperties = computed(() => this.flag('hasMoreThanOneAddress'));
  /** The property on which the person is working. `AddressesService.setCurrentAddress` chooses it. */
  readonly propertyId = computed(() => Number(this.currentAddress.addressId) || null);

  constructor() {
    // Another tab may have stored other values.
    fromEvent(window, 'storage')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.refresh());
  }

  /** Whether the person last went to a page of all properties, not of the current property. */
  showsAllProperties(): boolean {
    return this.flag('isAllAddressesSelected') === true;
  }

  /** Keeps a visitor's choice of type, before there is an account. Null forgets it. */
  chooseVisitorType(type: AccountType | null): void {
    this.remember({ guest_view_type: type, isRentalClient: type && type === 'rental' });
  }

  enableBeta(): void {
    this.remember({ beta: true });
  }

  /** Keeps facts that were just read from the back end. Null forgets a fact. */
  remember(facts: { [Key in keyof Facts]?: Facts[Key] | null }): void {
    for (const [key, value] of Object.entries(facts)) keepLocally(key, value);
    this.refresh();
  }

  /** Call this after local storage was changed directly. */
  refresh(): void {
    this.changes.update((count) => count + 1);
  }

  private text<T extends string>(key: keyof Facts): Signal<T | null> {
    return computed(() => this.read(key) as T | null);
  }

  private flag(key: keyof Facts): boolean | null {
    const value = this.read(key);
    return value === null ? null : value === 'true';
  }

  private read(key: keyof Facts): string | null {
    this.changes();
    return localStorage.getItem(key) || null;
  }
}
