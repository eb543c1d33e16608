import { Component, computed, effect, inject, untracked } from '@angular/core';
import { controlOf } from '~/core/forms/control-of';
import { PageParams } from '~/core/navigation/page-params';
import { AddressesService } from '~/properties/shared/addresses-service';
import { propertyItems } from '~/properties/shared/property-names';
import { pageProperty } from '~/pros/shared/page-property';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { reportFailure } from '../../services/choosing/report-failure';
import { BookService } from '../../shared/book-service';

/** Asks which property a new booking is for. */
@Component({
  selector: 'app-select-property-page',
  imports: [ButtonComponent, LoadErrorComponent, PageComponent, SelectComponent],
  template: `
    <app-page title="Select Property" canGoBack>
      @if (place.properties.data()) {
        <div class="column">
          <vesk-select
            label="Select property"
            icon="assets/svg/home.svg"
            [form]="field"
            [items]="items()"
            (optionChange)="params.set({ addressId: $event })"
          />
          <vesk-button class="primary full-width" type="button" text="Next" [action]="next" />
        </div>
      } @else {
        <vesk-load-error [query]="place.properties" />
      }
    </app-page>
  `,
  styleUrl: '../small-page.scss',
})
export class SelectPropertyPage {
  protected readonly params = inject(PageParams);
  private readonly addresses = inject(AddressesService);
  private readonly book = inject(BookService);

  protected readonly place = pageProperty();
  protected readonly items = computed(() => propertyItems(this.place.properties.data() ?? []));
  protected readonly field = controlOf(() => this.place.property()?.id);

  protected readonly next = () => {
    const address = this.place.property() ?? undefined;
    if (address) this.addresses.setCurrentAddress(address);
    return this.book.goToBookJob({ address, bookingType: 'add_job' });
  };

  constructor() {
    reportFailure(this.place.properties);
    const preselection = effect(() => {
      const property = this.place.property();
      if (!property) return;
      untracked(() => this.addresses.setCurrentAddress(property));
      preselection.destroy();
    });
  }
}
