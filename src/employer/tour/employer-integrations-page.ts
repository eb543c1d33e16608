import { Component } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { isSamplePortal } from './is-sample-portal';
import { TourFrameComponent } from './tour-frame-component';

/** Shows that an HR system can be linked. Its button does nothing: the link is made in the settings. */
@Component({
  selector: 'app-employer-integrations-page',
  imports: [ButtonComponent, TourFrameComponent, TranslatePipe],
  template: `
    <app-tour-frame heading="Integrations">
      @if (!isSample) {
        <p class="text-center supporting">
          {{
            'Integrate with an HRIS system if you want to sync your list of employees into VESK for easier management.'
              | translate
          }}
        </p>
      }
      <div class="centred"><vesk-button class="primary" type="button" text="Add Integrations" /></div>
    </app-tour-frame>
  `,
  styleUrl: '../employer-page.scss',
})
export class EmployerIntegrationsPage {
  protected readonly isSample = isSamplePortal();
}
