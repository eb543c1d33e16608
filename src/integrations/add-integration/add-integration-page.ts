import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { leaveWhen } from '~/shell/panel/leave-when';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { AddIntegrationFormComponent } from '../shared/add-integration/add-integration-form-component';
import type { AddIntegrationParams } from '../shared/add-integration/add-integration-params';

/** Adds an integration, or gives a paused one new details. Parameters: `AddIntegrationParams`. */
@Component({
  selector: 'app-add-integration-page',
  imports: [AddIntegrationFormComponent, ScrollWrapperComponent, TopNavComponent, WrapperComponent],
  templateUrl: './add-integration-page.html',
})
export class AddIntegrationPage {
  protected readonly values: Partial<AddIntegrationParams> = inject(PageParams).all();
  protected readonly isSelfBookingFlow: boolean = false;

  constructor() {
    leaveWhen(() => !this.values.reservationSrcType, 'integrations/all');
  }
}
