/*
 * Sends the person on to the page that takes the file; no file is picked or read here. The link in
 * the card and the button below it run the same function, which opens that page through the host
 * and names the pros' flow.
 */
import { Component } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { CreateConciergeActionParams } from '../create-concierge-action/create-concierge-action-params';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** The way to hand a list of pros to the concierge, who reads such files. */
@Component({
  selector: 'app-upload-pros-onboarding',
  imports: [ButtonComponent, CardComponent, ImageComponent, RowComponent, StepFrameComponent, TextComponent],
  template: `
    <app-step-frame title="Upload Pros">
      <vesk-card>
        <vesk-row alignLastItemRight>
          <vesk-image src="assets/svg/csv.svg" />
          <vesk-text header="Import CSV" />
          <vesk-text class="link" actionBody="Select File" (action)="uploadPros()" />
        </vesk-row>
      </vesk-card>
      <vesk-button class="primary full-width" text="Upload Pros" [action]="uploadPros" />
    </app-step-frame>
  `,
})
export class UploadProsOnboardingComponent {
  private readonly host = stepHost();

  /**
   * An arrow function in a field, because the button receives it as a value and `this` must still
   * be the component. It returns the promise of the navigation to its caller. `satisfies` checks
   * the parameters against the type of the page that reads them.
   */
  protected readonly uploadPros = () =>
    this.host.open('createConciergeAction', { flow: 'addPros' } satisfies CreateConciergeActionParams);
}
