import { Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { FeatureRequestsService } from '~/account/shared/feature-requests-service';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import type { IntegrationSrcType } from '../shared/reservation-source';
import { REQUEST_RESULTS } from './request-results';

interface Entry extends Pick<IntegrationSrcType, 'name' | 'logo_url' | 'short_description'> {
  type: string;
}

const TITLES: Record<string, string | undefined> = {
  locks: 'Add Lock Integration',
  thermostats: 'Add Thermostat Integration',
  accounting: 'Add Accounting Integration',
};

const PITCHES: Record<string, { intro: string; lead?: string; points: string[] } | undefined> = {
  thermostats: {
    intro:
      'By integrating with smart thermostats like {name}, you can set up rules for how temperature should work around jobs. Popular examples of uses include:',
    points: [
      'Setting min or max temperature during the time of the job. This allows you to ensure your pro is comfortable, while ensuring that energy is conserved.',
      'Set the temperature after jobs are over, so that you can conserve energy.',
      'Save energy and maintain comfort by integrating with smart thermostat systems.',
    ],
  },
  locks: {
    intro:
      'Integrating VESK with {name} allows you to control access to your home with your cleaning and maintenance vendors. Typically, this is used so you can automatically give pros access to the properties only when they need access.',
    lead: 'Once integrated, you can:',
    points: [
      'Unlock and lock your properties from your interface.',
      'Automatically create one time passwords to access your property during jobs.',
      'Automatically unlock properties when pros indicate they have arrived and lock when they leave.',
      'Use the API to control',
      'Control access to your properties for both cleaning and maintenance.',
    ],
  },
};

/**
 * Asks the concierge to set up a lock, a thermostat or an accounting system. Parameters: `reservationSrcType` (the
 * catalogue's entry), `addressId`, `nextPagePath`.
 */
@Component({
  selector: 'app-request-integration-page',
  imports: [
    ButtonComponent,
    CardComponent,
    DividerComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    PageComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './request-integration-page.html',
  styleUrl: './request-integration-page.scss',
})
export class RequestIntegrationPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly featureRequests = inject(FeatureRequestsService);

  protected readonly entry = this.params.get<Entry>('reservationSrcType');
  protected readonly title = this.entry && TITLES[this.entry.type];
  protected readonly pitch = this.entry && PITCHES[this.entry.type];
  protected readonly form = new FormGroup({
    note: new FormControl('', { nonNullable: true }),
    numberOfProperties: new FormControl('', { nonNullable: true }),
    notesForConcierge: new FormControl('', { nonNullable: true }),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly requestIntegration = this.submission.action(async () => {
    if (!this.entry) return;
    const answer = await this.featureRequests.request({
      key: this.entry.type,
      note: this.noteOn(this.entry),
    });
    await this.panel.replacePage(this.params, 'success', {
      ...REQUEST_RESULTS[answer],
      buttonRoute: this.params.get<string>('nextPagePath') || 'overview',
    });
  });

  constructor() {
    keepEntered(this.form);
    leaveWhen(() => !this.entry, 'integrations/all');
  }

  // Not translated: the concierge reads it.
  private noteOn({ name }: Entry): string {
    const { note, numberOfProperties, notesForConcierge } = this.form.getRawValue();
    return [
      `Address ID: ${this.params.get<number>('addressId') || 'No Address Selected'}`,
      `Selected integration: ${name}`,
      `Instructions for vendors: ${note}`,
      `# of properties: ${numberOfProperties}`,
      ...(notesForConcierge ? [`Notes for concierge: ${notesForConcierge}`] : []),
    ].join(' / ');
  }
}
