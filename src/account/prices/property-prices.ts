import { computed, effect, inject, signal, untracked } from '@angular/core';
import { FormControl } from '@angular/forms';
import { query } from '~/core/data/query';
import { isolate } from '~/core/format/isolate';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { AddressPricesService } from '~/properties/shared/address-prices-service';
import { ClientService } from '../shared/client-service';

/**
 * The price list of a page, and the choice of its property. The shown list always belongs to `addressId`, which changes
 * only once the new list has arrived. A choice that fails is taken back. Make it where `inject()` works.
 */
export class PropertyPrices {
  private readonly client = inject(ClientService);
  private readonly prices = inject(AddressPricesService);

  private readonly properties = query(() => this.client.properties);
  readonly options = computed(() =>
    this.properties.data()?.map(({ id, address_name, address1, zip }) => ({
      value: id,
      viewValue: address_name || `${isolate(address1)} ${zip}`,
      isName: true,
    })),
  );

  private readonly chosenId = signal(
    inject(PageParams).get<number>('addressId') ?? inject(Viewer).propertyId(),
  );
  /** The chosen property, or the first if none is chosen or the chosen one is gone. */
  readonly addressId = computed(() => {
    const options = this.options();
    return (options?.find(({ value }) => value === this.chosenId()) ?? options?.[0])?.value;
  });
  private readonly table = query(() => {
    const id = this.addressId();
    return id ? this.prices.priceTable(id) : null;
  });
  readonly services = this.table.data;
  /** The read that the page waits for, or that has failed. */
  readonly read = computed(() => (this.addressId() ? this.table : this.properties));

  readonly control = new FormControl<number | null>(null);
  private readonly awaitedId = signal<number | null>(null);
  readonly isChanging = computed(() => this.awaitedId() !== null);
  /** Why the last change of the property failed. */
  readonly error = signal('');

  constructor() {
    effect(() => {
      const id = this.awaitedId() ?? this.addressId() ?? null;
      untracked(() => this.control.setValue(id));
    });
  }

  @Loading({ bar: true })
  async changeProperty(id = this.control.value): Promise<void> {
    if (!id) return;
    this.awaitedId.set(id);
    this.error.set('');
    const failure = await this.prices.getPriceTable(id).then(() => null, errorMessage);
    if (this.awaitedId() !== id) return;
    if (failure === null) this.chosenId.set(id);
    else this.error.set(failure);
    this.awaitedId.set(null);
  }
}
