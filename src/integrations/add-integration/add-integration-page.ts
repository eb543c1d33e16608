import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { AddIntegrationFormComponent } from '../shared/add-integration/add-integration-form-component';
import type { AddIntegrationParams } from '../shared/add-integration/add-integration-params';

/** Adds an integration, or gives a paused one new details. Parameters: `AddIntegrationParams`. */
@Component({
  selector: 'app-add-integration-page',
  imports: [AddIntegrationFormComponent, PageComponent],
  templateUrl: './add-integration-page.html',
})
export class AddIntegrationPage {
  protected readonly values: Partial<AddIntegrationParams> = inject(PageParams).all();
  protected readonly isSelfBookingFlow: boolean = false;

  constructor() {
    leaveWhen(() => !this.values.reservationSrcType, 'integrations/all');
  }
}
