import { computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { putBack } from '~/core/forms/put-back';
import { Submission } from '~/core/forms/submission';
import { isRefusal } from '~/core/http/api-error';
import type { Address } from '~/models/address';
import type { NewAddress } from '../../new-address';
import type { Place, PlaceSuggestion } from '../../places/places';
import { checkIfContryCodeIsUs, postalCodeRule } from '../../postal-codes';
import { AddressFormService } from '../address-form-service';
import { AddressesService } from '../addresses-service';

const SEARCH_FAILED = 'An error occurred when getting address information. Please type another address.';
const WORLDWIDE_SEARCH_FAILED = 'Error searching for address. Please try again.';
const NOT_PICKED = 'Please select an address from the suggestions.';
const PLACE_FAILED = 'Error getting address details. Please try again.';
const NOT_FOUND =
  'We could not validate your address with Google. Please enter an address that can be found with Google Maps.';
const NOT_DETAILED =
  "It looks like this address isn't detailed enough, please update it. If you still have issues please contact us in the Concierge section.";

const HOME_COUNTRY = 'US';
/** The fields by which a just created property is recognized. */
const TELLING = ['address1', 'address2', 'city', 'zip', 'address_name'] as const;

/** What another entry needs to go on from this one, as plain data. */
export interface AddressDraft {
  typed: AddressEntry['form']['value'];
  /** The created address, or one sent without an answer. */
  sent?: NewAddress;
}

/** An entry with the address that its `check` returned. */
export type CheckedEntry = readonly [entry: AddressEntry, address: NewAddress];

const text = (value = '', validators = [Validators.maxLength(100)]) =>
  new FormControl(value, { nonNullable: true, validators });

/**
 * The entry of one new property: the search for its address, the choice, the check and the creation.
 * `<app-address-entry>` draws it; the page has the button:
 *
 *     protected readonly entry = new AddressEntry();
 *
 *     protected readonly add = async () => {
 *       const address = await this.entry.check();
 *       if (!address) return;
 *       try {
 *         const property = await this.entry.create(address);
 *         await this.doWhatFollows(property);
 *       } catch (error) {
 *         this.entry.error.set(errorMessage(error));
 *       }
 *     };
 *
 *     <app-address-entry [entry]="entry" />
 *     <vesk-button class="primary" text="Add Property" [action]="add" />
 *
 * When something fails after the creation, the next press goes on with the same property. A form for several
 * properties has an entry for each, and creates them with `AddressEntry.createAll`.
 */
export class AddressEntry {
  private readonly places = inject(AddressFormService);
  private readonly addresses = inject(AddressesService);
  private readonly client = inject(ClientService);

  readonly form = new FormGroup({
    countryCode: text(HOME_COUNTRY),
    address: text('', [Validators.required, Validators.maxLength(100)]),
    address2: text(),
    zipcode: text(),
    addressNickname: text('', []),
  });
  private readonly submission = new Submission(this.form);
  /** What went wrong, shown below the fields. */
  readonly error = this.submission.error;

  private readonly typed = toSignal(this.form.controls.address.valueChanges, { initialValue: '' });
  private readonly country = toSignal(this.form.controls.countryCode.valueChanges, {
    initialValue: HOME_COUNTRY,
  });
  private readonly choice = signal<PlaceSuggestion | null>(null);
  private readonly details = signal<{ of: PlaceSuggestion; place: Place } | null>(null);
  private readonly found = signal<{ of: string; addresses: readonly PlaceSuggestion[] } | null>(null);
  private arriving?: Promise<void>;
  private readonly creation = signal<{ property: Address; from: NewAddress } | undefined>(undefined);
  /** An address sent without an answer: its property may exist. */
  private unanswered?: NewAddress;

  readonly isPoweredByGoogle = this.places.isPoweredByGoogle;
  /** The suggestion that was chosen, until the text is changed again. */
  readonly chosen = computed(() => (this.choice()?.value === this.typed() ? this.choice() : null));
  /** Where the chosen address lies, once that is known. */
  readonly place = computed(() => {
    const details = this.details();
    return details && details.of === this.chosen() ? details.place : null;
  });
  /** The addresses that the person may mean, offered after a press without a choice, until the text changes. */
  readonly toConfirm = computed(() => {
    const found = this.found();
    return found && found.of === this.typed() && !this.chosen() ? found.addresses : [];
  });
  /** Once true, changes go into the created property. */
  readonly isCreated = computed(() => this.creation() !== undefined);
  readonly postalCodeMask = computed(() => postalCodeRule(this.country()).mask);

  /** `worldwide`: the chosen address tells the country and the postal code, so there are no fields for them. */
  constructor(readonly options: { worldwide?: boolean } = {}) {
    this.applyCountry();
    // Clears the error at once: when the search for the new text starts, a quick press may have failed anew.
    this.form.controls.address.valueChanges.subscribe(() => this.error.set(''));
  }

  /** Whether the button was pressed: then fields say what is wrong with them. */
  submitted(): boolean {
    return this.submission.submitted();
  }

  /** Fills the list of the address field. */
  readonly search = async (text: string): Promise<readonly PlaceSuggestion[]> => {
    const country = this.options.worldwide ? undefined : this.country();
    try {
      return await this.places.search(text, country);
    } catch (error) {
      throw new Error(country ? SEARCH_FAILED : WORLDWIDE_SEARCH_FAILED, { cause: error });
    }
  };

  choose(suggestion: PlaceSuggestion): void {
    this.choice.set(suggestion);
    this.form.controls.address.setValue(suggestion.value);
    this.arriving = this.loadPlace(suggestion);
  }

  /** Another country has other addresses, so the old address is emptied. */
  changeCountry(): void {
    this.applyCountry();
    this.choice.set(null);
    this.found.set(null);
    const { address, address2, zipcode } = this.form.controls;
    for (const control of [address, address2, zipcode]) control.reset();
  }

  /** What `restore` needs to go on when the page opens again, even if the address was already sent. */
  draft(): AddressDraft {
    return { typed: this.form.value, sent: this.creation()?.from ?? this.unanswered };
  }

  /** Goes on from another entry's draft. The person has to confirm the address once more. */
  restore({ typed, sent }: AddressDraft): void {
    putBack(this.form, typed);
    this.applyCountry();
    this.unanswered = sent;
  }

  /** The data to create the property from; null if something is missing, which the form then says. */
  async check(): Promise<NewAddress | null> {
    // Ignores the result here: the place may still bring the postal code.
    this.submission.check();
    if (!this.chosen() && this.options.worldwide) this.error.set(NOT_PICKED);
    else if (this.chosen()) await this.arriving;
    else if (this.form.controls.address.valid) await this.offerAddresses();
    else this.error.set(NOT_FOUND);
    const chosen = this.chosen();
    const place = this.place();
    if (!chosen || !place || this.form.invalid) return null;

    const { countryCode, address2, zipcode, addressNickname } = this.form.getRawValue();
    const [firstPart = '', , thirdPart = ''] = chosen.value.split(',');
    if (checkIfContryCodeIsUs(countryCode) && !thirdPart && !this.options.worldwide) {
      this.error.set(NOT_DETAILED);
      return null;
    }
    return {
      country_code: countryCode,
      add_state: place.state || thirdPart.trim(),
      city: place.city,
      address1: chosen.street || firstPart,
      address2: address2.trim(),
      zip: zipcode.trim().toUpperCase(),
      latitude: place.latitude,
      longitude: place.longitude,
      ...(addressNickname.trim() && { address_name: addressNickname.trim() }),
    };
  }

  /** Creates the property once and makes it the current one. Later changes go into the same property. */
  async create(address: NewAddress): Promise<Address> {
    const [property] = await AddressEntry.save([[this, address]], async () => [
      await this.addresses.createAddress(address),
    ]);
    return property!;
  }

  /** Like `create`, but for several checked entries: all are created or none, and the first becomes the current one. */
  static createAll(checked: readonly CheckedEntry[]): Promise<Address[]> {
    return AddressEntry.save(checked, (service, missing) => service.createManyAddresses(missing));
  }

  /** Empties the form for another property. */
  reset(): void {
    this.creation.set(undefined);
    this.unanswered = undefined;
    this.submission.reset();
    this.changeCountry();
  }

  private static async save(
    checked: readonly CheckedEntry[],
    create: (service: AddressesService, missing: NewAddress[]) => Promise<Address[]>,
  ): Promise<Address[]> {
    const [first] = checked;
    if (!first) return [];
    const service = first[0].addresses;
    await Promise.all(checked.map(([entry]) => entry.findUnanswered()));
    const missing = checked.filter(([entry]) => !entry.isCreated());
    if (missing.length) {
      try {
        const created = await create(
          service,
          missing.map(([, address]) => address),
        );
        for (const [index, [entry, address]] of missing.entries()) entry.keep(created[index]!, address);
      } catch (error) {
        if (!isRefusal(error)) for (const [entry, address] of missing) entry.unanswered = address;
        throw error;
      }
    }
    const properties: Address[] = [];
    for (const [entry, address] of checked) properties.push(await entry.update(address));
    service.setCurrentAddress(properties[0]!);
    return properties;
  }

  private keep(property: Address, from: NewAddress): void {
    this.creation.set({ property, from });
  }

  /** Saves what was changed after the creation. */
  private async update(address: NewAddress): Promise<Address> {
    const { property, from } = this.creation()!;
    if (JSON.stringify(from) === JSON.stringify(address)) return property;
    const changes = { address_name: '', ...address };
    const updated = await this.addresses.updateAddress(changes, property.id);
    this.keep(updated, address);
    return updated;
  }

  private async findUnanswered(): Promise<void> {
    const sent = this.unanswered;
    if (!sent || this.isCreated()) return;
    const properties = await this.client.getAddresses(true);
    this.unanswered = undefined;
    const property = properties.find((known) =>
      TELLING.every((field) => (known[field] ?? '') === (sent[field] ?? '')),
    );
    if (property) this.keep(property, sent);
  }

  private async loadPlace(suggestion: PlaceSuggestion): Promise<void> {
    let place: Place;
    try {
      place = await suggestion.locate();
    } catch {
      if (this.chosen() !== suggestion) return;
      this.choice.set(null);
      this.error.set(PLACE_FAILED);
      return;
    }
    // Stops if another address was typed or chosen meanwhile.
    if (this.chosen() !== suggestion) return;
    this.details.set({ of: suggestion, place });
    const { countryCode, zipcode } = this.form.controls;
    zipcode.setValue(place.postalCode);
    if (this.options.worldwide) countryCode.setValue(place.countryCode);
    else if (!place.postalCode && checkIfContryCodeIsUs(countryCode.value)) this.error.set(NOT_DETAILED);
  }

  private async offerAddresses(): Promise<void> {
    try {
      const of = this.typed();
      const addresses = await this.search(of);
      this.found.set({ of, addresses });
      if (!addresses.length) this.error.set(NOT_FOUND);
    } catch {
      this.error.set(SEARCH_FAILED);
    }
  }

  private applyCountry(): void {
    const { countryCode, zipcode } = this.form.controls;
    if (!this.options.worldwide) zipcode.setValidators(postalCodeRule(countryCode.value).validator);
    zipcode.updateValueAndValidity();
  }
}
