import { Component } from '@angular/core';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { AddIntegrationFormComponent } from '../shared/add-integration/add-integration-form-component';
import { AddIntegrationPage } from './add-integration-page';

/** The same page for who adds properties by connecting a rental system. */
@Component({
  selector: 'app-add-direct-integration-page',
  imports: [AddIntegrationFormComponent, ScrollWrapperComponent, TopNavComponent, WrapperComponent],
  templateUrl: './add-integration-page.html',
})
export class AddDirectIntegrationPage extends AddIntegrationPage {
  protected override readonly isSelfBookingFlow = true;
}
