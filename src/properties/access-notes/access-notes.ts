import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import type { Address } from '~/models/address';
import { AddressesService } from '../addresses-service';
import { PhotoList } from '../photo-notes/photo-list';

const control = <T>() => new FormControl<T | null>(null);

/**
 * How to park at one property, get in and close up, each with photos. `<app-access-notes>` draws it:
 *
 *     protected readonly notes = new AccessNotes();
 *
 *     this.notes.fill(property);
 *     <app-access-notes [notes]="notes" />
 *     await this.notes.save(property.id);
 *
 * A form for several properties has one for each, sends their `changes()` at once and then saves the photos of each.
 */
export class AccessNotes {
  private readonly addresses = inject(AddressesService);

  readonly form = new FormGroup({
    paid_parking: control<boolean>(),
    parking_spot: control<string>(),
    parking_pay_with: control<'cash' | 'card'>(),
    max_parking_cost: control<number>(),
    parking_notes: control<string>(),
    home_access: control<string>(),
    home_close: control<string>(),
  });
  /** The last save of photos broke off. */
  private isUnsure = false;
  readonly photos = { parking: new PhotoList(), access: new PhotoList(), closing: new PhotoList() };

  private readonly values = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  readonly isParkingPaid = computed(() => this.values().paid_parking === true);

  /** Which notes a pro would miss. Empty when there is enough. */
  readonly reminder = computed(() => {
    const { home_access, paid_parking, parking_notes, parking_spot, parking_pay_with, max_parking_cost } =
      this.values();
    const isParkingKnown =
      parking_notes && parking_spot && (!paid_parking || (parking_pay_with && max_parking_cost));
    if (home_access) return isParkingKnown ? '' : 'Parking Info Helps!';
    return parking_notes ? 'Access Info Helps!' : 'Parking & Access Info Helps!';
  });

  /** Shows what is known of the property. What the person has changed stays. */
  fill(property: Address): void {
    for (const [name, field] of this.fields()) if (field.pristine) field.reset(property[name] ?? null);
    for (const [type, photos] of Object.entries(this.photos)) {
      photos.fill(property.photo_notes?.filter((note) => note.type === type));
    }
  }

  /** Free and paid parking have spots of their own. */
  changeParking(): void {
    const { parking_spot, parking_pay_with, max_parking_cost } = this.form.controls;
    for (const field of [parking_spot, parking_pay_with, max_parking_cost]) {
      field.setValue(null);
      field.markAsDirty();
    }
  }

  /** The fields that the person has changed, emptied ones too. */
  changes(): Partial<Address> {
    const changed = this.fields().filter(([, field]) => field.dirty);
    return Object.fromEntries(changed.map(([name, field]) => [name, field.value]));
  }

  /** Saves notes and photos; `more` goes with the notes. When it rejects, what is not saved yet goes with the next save. */
  async save(addressId: number, more: Partial<Address> = {}): Promise<void> {
    const changes = { ...more, ...this.changes() };
    if (Object.keys(changes).length) await this.addresses.updateAddress(changes, addressId);
    for (const [name, field] of this.fields()) if (field.value === changes[name]) field.markAsPristine();
    await this.savePhotos(addressId);
  }

  async savePhotos(addressId: number): Promise<void> {
    // What went unanswered may have arrived, and must not be sent again.
    if (this.isUnsure) this.fill(await this.addresses.getAddress(addressId, true));
    this.isUnsure = true;
    for (const [type, photos] of Object.entries(this.photos)) {
      await photos.save({ type, objectId: addressId, addressId });
    }
    this.isUnsure = false;
  }

  private fields() {
    return Object.entries(this.form.controls) as [keyof typeof this.form.controls, FormControl][];
  }
}
