import { Component, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { FeatureRequestsService } from '~/account/shared/feature-requests-service';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { WorkflowsProvider } from '../shared/workflows-provider';
import type { WorkflowTriggerType } from '../workflow-catalogue';

interface FeatureRequestParams {
  /** Missing for a trigger that is not in the catalogue. */
  feature?: WorkflowTriggerType;
  featureType?: 'trigger' | 'action';
  recommendedWorkflowIndex?: number;
}

const TEXTS = {
  trigger: {
    title: 'Request Trigger',
    titleInPanel: 'Request trigger',
    repeated:
      'You already requested to add this trigger so our Concierge will reach out to you. Please reach out with any questions.',
  },
  action: {
    title: 'Request Action',
    titleInPanel: 'Request action',
    repeated:
      'You already requested to add this action so our Concierge will reach out to you. Please reach out with any questions.',
  },
};

/** Asks for a trigger or an action that is not available yet. */
@Component({
  selector: 'app-workflow-feature-request',
  imports: [
    ButtonComponent,
    CardComponent,
    DividerComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    PageComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  template: `
    <app-page canGoBack [title]="texts.title" [titleInPanel]="texts.titleInPanel">
      <form class="fields" veskForm>
        <vesk-error-message [text]="error()" />
        <vesk-card>
          <div class="stack text-center">
            <div>
              <vesk-image
                class="no-margin"
                width="64"
                [src]="feature?.icon_url ?? 'assets/img/question.svg'"
              />
            </div>
            @if (feature) {
              <h2 class="header-inline">{{ feature.name | translate }}</h2>
              <p class="secondary-body-inline">{{ feature.description | translate }}</p>
            }
          </div>
        </vesk-card>
        <vesk-divider />
        <vesk-textarea
          label="Any notes for our concierge?"
          icon="assets/svg/information-circle.svg"
          [form]="notes"
        />
        <vesk-button class="primary" [text]="texts.title" [action]="requestFeature" />
      </form>
    </app-page>
  `,
  styleUrl: '../../styles/_icon-lines.scss',
})
export class WorkflowFeatureRequestPage {
  private readonly panel = inject(RightSidePanelService);
  private readonly featureRequests = inject(FeatureRequestsService);
  private readonly params = inject(PageParams);

  private readonly opened: FeatureRequestParams = this.params.all();
  private readonly featureType = this.opened.featureType ?? 'trigger';
  private readonly recommended =
    inject(WorkflowsProvider).getRecommendedWorkflows()[this.opened.recommendedWorkflowIndex ?? -1];

  protected readonly feature = this.opened.feature;
  protected readonly texts = TEXTS[this.featureType];
  protected readonly notes = new FormControl(this.recommended?.actions[0]?.['body'] ?? '', {
    nonNullable: true,
  });
  protected readonly error = signal('');

  constructor() {
    keepEntered(this.notes);
  }

  protected readonly requestFeature = pressAction(async () => {
    const outcome = await this.featureRequests.request({
      key: this.feature ? (this.feature.key ?? null) : 'workflow-trigger-request',
      // Not translated: the concierge reads it.
      note: `Selected Feature: ${this.featureType} ${this.feature?.name ?? ''} / Instructions for vendors: ${this.notes.value}`,
    });
    await this.panel.replacePage(this.params, 'success', {
      ...(outcome === 'requested'
        ? {
            header: 'Feature Requested',
            body: 'VESK Concierge will reach out in the next 1 business day to help you.',
          }
        : { header: 'Feature Already Requested', body: this.texts.repeated }),
      buttonText: 'Ok',
      buttonRoute: 'automations/summary',
    });
  }, this.error);
}
