import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { Validators } from '@angular/forms';
import { controlOf } from '~/core/forms/control-of';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { type AllowedFiles, AttachmentService, PHOTOS } from '~/core/media/attachment-service';
import { PickCancelled } from '~/core/media/file-picker-service';
import type { PickedFile } from '~/core/media/picked-file';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AttachmentGridComponent } from '../attachment-grid-component';
import { filterGroupsOf } from '../conditions';
import { FilterNestedFormComponent } from '../filter-nested-form/filter-nested-form-component';
import { WorkflowsProvider } from '../shared/workflows-provider';
import {
  ADD_INTEGRATION,
  attachmentsOf,
  dataOf,
  itemsOf,
  operatorsOf,
  optionsOf,
  optionWith,
  SOURCE_KEY,
  textOfValue,
} from '../step-inputs';
import { chipOf } from '../step-outputs';
import type { WorkflowStepInput } from '../workflow-catalogue';
import { type DraftStep, isActionText } from './draft-step';
import { EditorState } from './editor-state';
import { StepChoices } from './step-choices';
import { StepTextComponent } from './step-text-component';
import type { WorkflowDraft } from './workflow-draft';

const NEW_SOURCE = { value: ADD_INTEGRATION, label: '+ Add Integration' };
const PICTURES: AllowedFiles = { ...PHOTOS, types: [...PHOTOS.types, 'image/svg+xml'] };

/** An input of an action. */
@Component({
  selector: 'app-action-field',
  imports: [
    AttachmentGridComponent,
    ErrorMessageComponent,
    FilterNestedFormComponent,
    SelectComponent,
    StepTextComponent,
    TextComponent,
  ],
  templateUrl: './action-field-component.html',
  styleUrl: './step-field.scss',
  host: { '(click)': 'followHintLink($event)' },
})
export class ActionFieldComponent implements OnInit {
  private readonly workflows = inject(WorkflowsProvider);
  private readonly files = inject(AttachmentService);
  private readonly choices = inject(StepChoices);
  protected readonly state = inject(EditorState);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);

  readonly draft = input.required<WorkflowDraft>();
  readonly step = input.required<DraftStep>();
  readonly input = input.required<WorkflowStepInput>();
  /** The steps whose outputs the input can use. */
  readonly sources = input.required<readonly DraftStep[]>();

  private readonly key = computed(() => this.input().key);
  protected readonly text = computed(() => textOfValue(this.step().values()[this.key()]));
  protected readonly showsText = computed(
    () => isActionText(this.input()) && !this.step().isHidden(this.key()),
  );
  protected readonly hint = computed(() =>
    translate(dataOf(this.step().inputData(), this.key())?.input_hint ?? ''),
  );
  protected readonly attachments = computed(() => attachmentsOf(this.step().values()));

  protected readonly filterGroups = computed(() => filterGroupsOf(this.step().values()));
  protected readonly operators = computed(() => operatorsOf(this.step().inputData()));
  protected readonly parsedOutputs = computed(() =>
    this.sources()
      .flatMap((step) => step.outputs().map(chipOf))
      .map(({ text, value }) => ({ viewValue: text, value })),
  );

  private readonly options = computed(() => {
    const options = optionsOf(this.step().inputData(), this.key()).filter(
      ({ value }) => value !== ADD_INTEGRATION,
    );
    return this.key() === SOURCE_KEY ? [NEW_SOURCE, ...options] : options;
  });
  protected readonly items = computed(() => itemsOf(this.options(), this.key()));
  private readonly choice = computed(() => {
    const value = this.step().pendingChoice()?.[this.key()] ?? this.step().values()[this.key()];
    return optionWith(this.options(), value)?.value ?? '';
  });
  protected readonly chosen = controlOf(this.choice);

  ngOnInit(): void {
    if (this.input().required) this.chosen.addValidators(Validators.required);
  }

  protected write(key: string, value: unknown): void {
    this.draft().write(this.step(), { [key]: value });
  }

  protected async onOptionChange(value: unknown): Promise<void> {
    const draft = this.draft();
    try {
      if (value === ADD_INTEGRATION) await this.navCtrl.navigateForward('integrations/all');
      else await draft.track(this.choices.selectOption(draft, this.step(), this.key(), value));
    } catch (error) {
      this.util.showError(errorMessage(error));
    }
    this.chosen.setValue(this.choice());
  }

  protected async addAttachment(): Promise<void> {
    const [draft, pressed] = [this.draft(), this.step()];
    this.state.errorMessage.set('');
    try {
      const file = await this.files.pick(PICTURES);
      await draft.track(this.attach(draft, pressed, file));
    } catch (error) {
      if (error instanceof PickCancelled) return;
      this.state.errorMessage.set(errorMessage(error));
      // A toast, since the page's own error line is mostly out of sight.
      this.util.showError(errorMessage(error));
    }
  }

  protected removeAttachment(position: number): void {
    this.write('attachments', this.attachments().toSpliced(position, 1));
    void this.draft().save();
  }

  /** Opens the link in a new tab, so that the editor stays. */
  protected followHintLink(event: MouseEvent): void {
    const link = (event.target as Element).closest<HTMLAnchorElement>('.hint a[href]');
    if (!link) return;
    event.preventDefault();
    void this.util.openUrl(link.href);
  }

  @Loading({ bar: true })
  private async attach(draft: WorkflowDraft, pressed: DraftStep, file: PickedFile): Promise<void> {
    const { url } = await this.workflows.addAttachment(file);
    // Finds the action anew: the editor may have a newer draft by now.
    const step = draft
      .actions()
      .find((action) => action === pressed || (action.stepId && action.stepId === pressed.stepId));
    if (step) draft.write(step, { attachments: [...attachmentsOf(step.values()), url] });
    void draft.save();
  }
}
