import { Injectable, computed, effect, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { hexColor } from '~/core/util/hex-color';
import type { Address } from '~/models/address';
import { propertyTitle } from '~/properties/shared/property-names';
import type { MapProperty } from './overview-map/map-property';
import { OverviewMemory } from './overview-memory';
import { OverviewRecords } from './overview-records';

/** All properties, in the order of the account. Until they have loaded, those of the last visit. */
@Injectable()
export class Portfolio {
  private readonly records = inject(OverviewRecords);
  private readonly memory = inject(OverviewMemory);

  private readonly remembered = signal<Address[]>([]);

  readonly read = query(() => this.records.source().properties());
  readonly properties = computed(
    () => this.read.data() ?? (this.records.isExample() ? [] : this.remembered()),
  );
  /** What the list and the map need of each property. */
  readonly places = computed(() => this.properties().map(placeOf));

  constructor() {
    void this.memory.properties().then((properties) => this.remembered.set(properties));
    effect(() => {
      const properties = this.records.own.data();
      if (properties) this.memory.keepProperties(properties);
    });
  }
}

function placeOf(property: Address): MapProperty {
  const { id, city, latitude, longitude, color } = property;
  return { id, name: propertyTitle(property), city, latitude, longitude, color: hexColor(color) };
}
