import { Component } from '@angular/core';
import { PageComponent } from '~/shell/page/page-component';
import { AddIntegrationFormComponent } from '../shared/add-integration/add-integration-form-component';
import { AddIntegrationPage } from './add-integration-page';

/** Like `AddIntegrationPage`, for people who add properties by connecting a rental system. */
@Component({
  selector: 'app-add-direct-integration-page',
  imports: [AddIntegrationFormComponent, PageComponent],
  templateUrl: './add-integration-page.html',
})
export class AddDirectIntegrationPage extends AddIntegrationPage {
  protected override readonly isSelfBookingFlow = true;
}
