import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { BookJobService } from '~/booking/shared/book-job-service';
import { categoryKeyOf, findService } from '~/booking/shared/service-option';
import { query } from '~/core/data/query';
import { formatCents } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import { propertyTitle } from '~/properties/shared/property-names';
import { allowsFindNewPros } from '~/pros/shared/priority-list';
import { ProsService } from '~/pros/shared/pros-service';

/**
 * Says what an auto-scheduled job costs if none of the customer's own pros takes it. Says nothing if the service has no
 * price, or if no new pros are searched for it.
 */
@Component({
  selector: 'app-others-price',
  template: `
    @if (text(); as text) {
      <p class="secondary-body-inline">{{ text }}</p>
    }
  `,
  styles: ':host:empty { display: none; } p { margin: 0; }',
})
export class OthersPriceComponent {
  private readonly bookJob = inject(BookJobService);
  private readonly pros = inject(ProsService);

  readonly serviceKey = input.required<string>();
  readonly property = input.required<Address>();
  readonly namesProperty = input(false, { transform: booleanAttribute });

  private readonly categories = query(() => this.pros.serviceCategories);
  private readonly categoryId = computed(
    () => this.categories.data()?.find(({ key }) => key === categoryKeyOf(this.serviceKey()))?.id,
  );
  private readonly services = query(() => {
    const id = this.categoryId();
    return id ? this.bookJob.requiredTeamServices(this.property().id, id) : null;
  });
  private readonly list = query(() => {
    const id = this.categoryId();
    return id ? this.pros.priorityList(id, this.property().id) : null;
  });

  protected readonly text = computed(() => {
    const [service, list] = [findService(this.services.data(), this.serviceKey()), this.list.data()];
    if (!service?.price || !list || !allowsFindNewPros(list)) return '';
    const amount = formatCents(service.price);
    const price = service.billingType === 'hourly' ? translate('{price}/hr', { price: amount }) : amount;
    return this.namesProperty()
      ? translate('If somebody other than your own pros takes the job at {property}, it costs {price}.', {
          property: propertyTitle(this.property()),
          price,
        })
      : translate('If somebody other than your own pros takes the job, it costs {price}.', { price });
  });
}
