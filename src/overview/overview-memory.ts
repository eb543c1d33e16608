import { Injectable, inject } from '@angular/core';
import { propertyFields } from '~/account/shared/property-fields';
import { keepLocally } from '~/core/storage/keep-locally';
import { VeskStorage } from '~/core/storage/vesk-storage';
import type { Address } from '~/models/address';
import type { PropertyInfo } from './property-info';
import type { Happening } from './timeline/timeline';

const PROPERTIES = 'overview.properties';
const SELECTED_ID = 'dashboardAddressId';

const KEPT_FIELDS = propertyFields('kept');

/** What is kept of a property. The property's id is added to each key. */
interface OfProperty {
  dashboard_propertyInfo_: Partial<PropertyInfo>;
  dashboard_timeline_: Happening[];
  /** Whether details were saved on this device. */
  dashboard_ownDetails_: boolean;
}

/** What the device keeps of the last visit, until the sign-out: on a slow line there is something to see at once. */
@Injectable({ providedIn: 'root' })
export class OverviewMemory {
  private readonly storage = inject(VeskStorage);

  selectedId(): number | null {
    return Number(localStorage.getItem(SELECTED_ID)) || null;
  }

  /** Null for all properties. */
  keepSelectedId(id: number | null): void {
    keepLocally(SELECTED_ID, id);
    localStorage.setItem('isAllPropertiesSelected', String(!id));
  }

  async properties(): Promise<Address[]> {
    return (await this.read<Address[]>(PROPERTIES)) ?? [];
  }

  keepProperties(properties: readonly Address[]): void {
    const kept = (property: Address) => Object.fromEntries(KEPT_FIELDS.map((name) => [name, property[name]]));
    this.write(PROPERTIES, properties.map(kept));
  }

  recall<Key extends keyof OfProperty>(key: Key, id: number): Promise<OfProperty[Key] | null> {
    return this.read(key + id);
  }

  keep<Key extends keyof OfProperty>(key: Key, id: number, value: OfProperty[Key]): void {
    this.write(key + id, value);
  }

  // Ignores a failure of the device's store: the page then waits for the back end.
  private read<T>(key: string): Promise<T | null> {
    return this.storage.retrieve<T>(key).catch(() => null);
  }

  private write(key: string, value: unknown): void {
    this.storage.save(key, value).catch(() => undefined);
  }
}
