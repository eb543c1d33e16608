import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { leaveWhen } from '~/shell/panel/leave-when';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { AutomaticBookingFormComponent } from '../shared/automatic-booking-form-component';

/** Auto-schedule of one property: that of `addressId`, else the current one. Further values: `AutomaticBookingParams`. */
@Component({
  selector: 'app-automatic-booking-property-page',
  imports: [
    AutomaticBookingFormComponent,
    LoadErrorComponent,
    ScrollWrapperComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  template: `
    <vesk-top-nav
      [title]="cameFromAddIntegration ? 'Integration Added' : 'Auto-Schedule'"
      [canGoBack]="!cameFromAddIntegration"
      [loading]="properties.pending()"
    />
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding">
        @if (property(); as property) {
          <vesk-automatic-booking-form [property]="property" />
        } @else {
          <vesk-load-error [query]="properties" />
        }
      </vesk-wrapper>
    </app-scroll-wrapper>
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
    // What is entered here stays with this property, whichever is the current one by the time the person is back.
    if (this.id && !this.params.get('addressId')) this.params.set({ addressId: this.id });
    leaveWhen(
      () => !!this.properties.data() && !this.properties.fetching() && !this.property(),
      'automatic-booking',
    );
  }
}
