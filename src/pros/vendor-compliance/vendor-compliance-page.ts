import { Component, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { FeatureRequestsService } from '~/account/shared/feature-requests-service';
import { FormDirective } from '~/core/forms/form-directive';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { WindowService } from '~/core/window/window-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';

const REQUIREMENTS = [
  'Insurance',
  'Training/Certification',
  'Background check',
  'Document signing (e.g. NDA)',
  'Licenses',
];

const POINTS = [
  {
    image: 'assets/img/compliant.svg',
    header: 'Add your coverage requirements',
    text: 'Certs/COIs/ACORD 25s. We also help you manage other vendor requirements (W9s, Attestations, and other contracts).',
  },
  {
    image: 'assets/img/automatic.svg',
    header: 'We automatically check coverage',
    text: 'We automatically notify vendors of your requirements, collect proof, and alert you of any issues.',
  },
  {
    image: 'assets/img/free-car.svg',
    header: 'It’s free',
    text: 'It is just one of the ways we help keep your property clean and maintained.',
  },
];

/** Presents the check of vendors' insurance, and takes a request for it. */
@Component({
  selector: 'app-vendor-compliance-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    PageComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './vendor-compliance-page.html',
  styleUrl: './vendor-compliance-page.scss',
})
export class VendorCompliancePage {
  private readonly featureRequests = inject(FeatureRequestsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  protected readonly window = inject(WindowService);

  protected readonly points = POINTS;
  protected readonly requirements = REQUIREMENTS.map((label) => ({
    label,
    isTicked: new FormControl(false),
  }));
  protected readonly note = new FormControl('', { nonNullable: true });
  protected readonly isNothingTicked = signal(false);
  protected readonly error = signal('');

  protected readonly requestAccess = pressAction(async () => {
    const ticked = this.requirements.filter(({ isTicked }) => isTicked.value).map(({ label }) => label);
    this.isNothingTicked.set(!ticked.length);
    if (!ticked.length) return;

    const note = `Requirement: ${ticked.join(', ')}${this.note.value && ` Note: ${this.note.value}`}`;
    const answer = await this.featureRequests.request({ key: 'vendor-compliance', note });
    await (answer === 'requested'
      ? this.showResult(
          'Feature Requested',
          'VESK Concierge will reach out in the next 1 business day to help set up vendor compliance with you.',
        )
      : this.showResult(
          'Feature Already Requested',
          'You already requested to add this feature so our Concierge will reach out to you. Please reach out with any questions.',
        ));
  }, this.error);

  private showResult(header: string, body: string): Promise<void> {
    return this.panel.replacePage(this.params, 'success', {
      header,
      body,
      buttonText: 'Ok',
      buttonRoute: 'more',
    });
  }
}
