import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { AutomaticBookingFormComponent } from '../shared/automatic-booking-form-component';

/**
 * Auto-schedule at the property of `addressId`, or else at the current one. More parameters: `AutomaticBookingParams`.
 */
@Component({
  selector: 'app-automatic-booking-property-page',
  imports: [AutomaticBookingFormComponent, LoadErrorComponent, PageComponent],
  template: `
    <app-page
      [title]="cameFromAddIntegration ? 'Integration Added' : 'Auto-Schedule'"
      [canGoBack]="!cameFromAddIntegration"
      [loading]="properties.pending()"
    >
      @if (property(); as property) {
        <vesk-automatic-booking-form [property]="property" />
      } @else {
        <vesk-load-error [query]="properties" />
      }
    </app-page>
  `,
})
export class AutomaticBookingPropertyPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly id = Number(this.params.get('addressId') ?? inject(Viewer).propertyId());

  protected readonly cameFromAddIntegration = this.params.get('cameFromAddIntegration') === true;
  protected readonly properties = query(() => this.client.properties);
  protected readonly property = computed(() => this.properties.data()?.find(({ id }) => id === this.id));

  constructor() {
    // Ties the person's input to this property: when they return, another property may be the current one.
    if (this.id && !this.params.get('addressId')) this.params.set({ addressId: this.id });
    leaveWhen(
      () => !!this.properties.data() && !this.properties.fetching() && !this.property(),
      'automatic-booking',
    );
  }
}
