import { computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { Submission } from '~/core/forms/submission';
import type { Address } from '~/models/address';
import { AddressesService } from '../addresses-service';
import { ADDRESS_PHOTO_KINDS, splitAddressPhotos } from '../photo-notes/address-photos';
import { PhotoList } from '../photo-notes/photo-list';

const control = <T>() => new FormControl<T | null>(null);

/**
 * How to park at one property, get in and close up, each with photos. `<app-access-notes>` draws it:
 *
 *     protected readonly notes = new AccessNotes(this.property.data);
 *
 *     <app-access-notes [notes]="notes" />
 *     await this.notes.save(property.id, this.notes.fields.changes());
 *
 * A form for several properties has an `AccessNotes` for each, sends their `fields.changes()` at once and then saves
 * the photos of each.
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
  readonly fields = new Submission(this.form);

  private readonly values = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  readonly isParkingPaid = computed(() => this.values().paid_parking === true);

  /** Says which notes a pro would miss. Empty if there are enough. */
  readonly reminder = computed(() => {
    const { home_access, paid_parking, parking_notes, parking_spot, parking_pay_with, max_parking_cost } =
      this.values();
    const isParkingKnown =
      parking_notes && parking_spot && (!paid_parking || (parking_pay_with && max_parking_cost));
    if (home_access) return isParkingKnown ? '' : 'Parking Info Helps!';
    return parking_notes ? 'Access Info Helps!' : 'Parking & Access Info Helps!';
  });

  /**
   * Shows what is stored for the property, whenever that arrives. What the person has changed stays, also in photos
   * that another `AccessNotes` had.
   */
  constructor(
    stored: () => Address | undefined,
    readonly photos = { parking: new PhotoList(), access: new PhotoList(), closing: new PhotoList() },
  ) {
    effect(() => {
      const property = stored();
      if (!property) return;
      untracked(() => {
        this.fields.fill(property);
        this.fillPhotos(property);
      });
    });
  }

  /** Empties the fields that differ between free and paid parking. */
  changeParking(): void {
    const { parking_spot, parking_pay_with, max_parking_cost } = this.form.controls;
    for (const field of [parking_spot, parking_pay_with, max_parking_cost]) {
      field.setValue(null);
      field.markAsDirty();
    }
  }

  /**
   * Saves the photos, then the property with these values. If a photo fails, the notes are saved all the same, but the
   * call rejects, and the next save sends what is missing.
   */
  async save(addressId: number, values: Partial<Address>): Promise<void> {
    try {
      await this.savePhotos(addressId);
    } finally {
      await this.addresses.update(values, addressId);
      this.fields.markAsSaved(values);
    }
  }

  async savePhotos(addressId: number): Promise<void> {
    const readNotes = async () => (await this.addresses.getAddress(addressId, true)).photo_notes;
    for (const type of ADDRESS_PHOTO_KINDS)
      await this.photos[type].save({ type, objectId: addressId, addressId, readNotes });
  }

  hasUnsavedPhotos(): boolean {
    return Object.values(this.photos).some((list) => list.hasUnsaved());
  }

  private fillPhotos({ photo_notes }: Address): void {
    const notes = splitAddressPhotos(photo_notes ?? []);
    for (const type of ADDRESS_PHOTO_KINDS) this.photos[type].fill(notes[type]);
  }
}
