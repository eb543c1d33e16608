import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { AttachmentGridComponent } from '../attachment-grid-component';
import { ChipTextAreaComponent } from '../chip-text-area/chip-text-area-component';
import { filterGroupsOf, ruleHeader, ruleTexts } from '../conditions';
import type { WorkflowVersion, WorkflowVersionAction } from '../shared/workflow';
import { WorkflowsProvider } from '../shared/workflows-provider';
import { StepHeadingComponent } from '../step-heading-component';
import { attachmentsOf, chosenEntityOf, operatorsOf } from '../step-inputs';
import { chipOf, chipsOfVersion, cleanOutputs } from '../step-outputs';
import { HIDDEN_INPUT, type WorkflowActionType } from '../workflow-catalogue';
import { actionViewValue } from './published-values';

/** An action of a saved version, with its values, conditions and attachments. */
@Component({
  selector: 'app-published-action',
  imports: [
    AttachmentGridComponent,
    CardComponent,
    ChipTextAreaComponent,
    LoadErrorComponent,
    StepHeadingComponent,
    TranslatePipe,
  ],
  template: `
    <vesk-card role="group" [attr.aria-label]="'Action {position}' | translate: { position: position() }">
      <div class="stack">
        <app-step-heading
          [position]="position()"
          [name]="action().name"
          [icon]="type()?.icon_url ?? action().icon_url"
          [description]="action().description"
        />
        @for (field of fields(); track field.key) {
          <div class="texts">
            <b>{{ field.form.label | translate }}</b>
            @switch (field.form.type) {
              @case ('filter') {
                @for (rule of rules(); track $index) {
                  <b>{{ rule.header | translate }}</b>
                  <p class="secondary-body-inline">{{ rule.text }}</p>
                }
              }
              @case ('files') {
                <app-attachment-grid [urls]="attachments()" />
              }
              @default {
                <vesk-chip-text-area readonly [body]="field.body" />
              }
            }
          </div>
        }
        <vesk-load-error [query]="reads" />
      </div>
    </vesk-card>
  `,
  styleUrl: './published-step.scss',
})
export class PublishedActionComponent {
  private readonly workflows = inject(WorkflowsProvider);

  readonly version = input.required<WorkflowVersion>();
  readonly action = input.required<WorkflowVersionAction>();
  /** From 1. */
  readonly position = input.required<number>();
  readonly types = input.required<readonly WorkflowActionType[]>();

  protected readonly type = computed(() => this.types().find(({ id }) => id === this.action().action_id));
  private readonly values = computed(() => this.action().input_values ?? {});

  private readonly inputData = query(() =>
    this.type() ? this.workflows.inputData(this.action().action_id, 'Action') : null,
  );
  private readonly entity = computed(() => chosenEntityOf(this.values(), this.inputData.data() ?? []));
  private readonly entityData = query(() => {
    const entity = this.entity();
    return entity && this.workflows.inputData(this.action().action_id, 'Action', entity);
  });
  protected readonly reads = together(this.inputData, this.entityData);

  protected readonly fields = computed(() => {
    const inputData = (this.entity() ? this.entityData : this.inputData).data();
    if (!inputData) return [];
    const [values, chips] = [this.values(), chipsOfVersion(this.version())];
    return (this.type()?.inputs ?? [])
      .filter(({ key }) => values[key] !== HIDDEN_INPUT)
      .map(({ key, form }) => ({
        key,
        form,
        body: { content: actionViewValue(key, values, inputData), chips },
      }));
  });
  protected readonly attachments = computed(() => attachmentsOf(this.values()));
  protected readonly rules = computed(() => {
    const operators = operatorsOf(this.inputData.data() ?? []);
    const chips = cleanOutputs(this.version().workflow_version_trigger.output_variables).map(chipOf);
    return (filterGroupsOf(this.values()) ?? []).flatMap((group, groupIndex) =>
      group.map((rule, ruleIndex) => ({
        header: ruleHeader(groupIndex, ruleIndex),
        text: ruleTexts(rule, operators, chips).join(' '),
      })),
    );
  });
}
