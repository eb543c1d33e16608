import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { controlOf } from '~/core/forms/control-of';
import { CustomValidators } from '~/core/forms/custom-validators';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { SelectItem } from '~/models/select-item';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import {
  filterTitleOf,
  isEmptyValue,
  isTriggerChoice,
  isWithinBounds,
  itemsOf,
  optionsOf,
  optionWith,
  textOfValue,
} from '../step-inputs';
import { WebhookAddressComponent } from '../webhook-address-component';
import type { WorkflowStepInput } from '../workflow-catalogue';
import type { DraftStep } from './draft-step';
import { EditorState } from './editor-state';
import { StepTextComponent } from './step-text-component';
import { allLabelOf, someLabelOf, storedValueOf, typedJsonOf } from './trigger-inputs';
import type { WorkflowDraft } from './workflow-draft';

/** An input of the trigger. The component is created anew for another trigger. */
@Component({
  selector: 'app-trigger-field',
  imports: [
    InputComponent,
    RadioButtonComponent,
    SelectComponent,
    StepTextComponent,
    TranslatePipe,
    WebhookAddressComponent,
  ],
  templateUrl: './trigger-field-component.html',
  styleUrl: './step-field.scss',
})
export class TriggerFieldComponent implements OnInit {
  private readonly util = inject(UtilService);
  protected readonly state = inject(EditorState);

  readonly draft = input.required<WorkflowDraft>();
  readonly step = input.required<DraftStep>();
  readonly input = input.required<WorkflowStepInput>();
  readonly emailSuffix = input.required<string>();

  private readonly value = computed(() => this.step().values()[this.input().key]);
  protected readonly text = computed(() => textOfValue(this.value()));
  /** The text in the field. It may not have its stored form yet: half a number, or JSON with its blanks. */
  protected readonly typed = new FormControl<string | number | null>(null);
  protected readonly markup = signal('');

  protected readonly isChoice = computed(() => isTriggerChoice(this.input()));
  private readonly isConcierge = computed(() => this.input().key === 'assigned_to_concierge');
  protected readonly isMultiple = computed(
    () => this.input().form.type === 'multi_select' && !this.isConcierge(),
  );
  protected readonly hasRadio = computed(() => this.isMultiple() || this.isConcierge());
  protected readonly filters = signal(false);
  protected readonly radio = controlOf(this.filters);
  protected readonly radioLabel = computed(() => filterTitleOf(this.input().form.label));
  protected readonly radioItems = computed((): SelectItem<boolean>[] => [
    { value: false, viewValue: allLabelOf(this.input().form.label) },
    { value: true, viewValue: someLabelOf(this.input().form.label) },
  ]);

  private readonly options = computed(() => optionsOf(this.step().inputData(), this.input().key));
  protected readonly items = computed(() => {
    const { key, required, form } = this.input();
    const all = required || this.hasRadio() ? [] : [{ value: '', viewValue: allLabelOf(form.label) }];
    return [...all, ...itemsOf(this.options(), key)];
  });
  protected readonly selectLabel = computed(() => {
    if (this.isConcierge()) return 'Select Option';
    return /address/i.test(this.input().form.label) ? 'Properties' : this.input().form.label;
  });
  protected readonly chosen = controlOf(() => {
    const offered = (value: unknown) => optionWith(this.options(), value)?.value ?? value;
    if (!this.isMultiple()) return offered(this.value() ?? '');
    return isEmptyValue(this.value()) ? [] : [this.value()].flat().map(offered);
  });

  ngOnInit(): void {
    const { type, required } = this.input();
    const text = type === 'json' ? typedJsonOf(this.text()) : this.text();
    this.narrow(!isEmptyValue(this.value()));
    this.markup.set(type === 'json' ? escapeHtml(text) : text);
    if (required || this.hasRadio())
      for (const control of [this.typed, this.chosen])
        control.addValidators([Validators.required, CustomValidators.notBlank]);
    this.typed.addValidators(({ value }) =>
      isWithinBounds(this.input().key, value) ? null : { bounds: true },
    );
    this.typed.setValue(text);
    this.typed.valueChanges.subscribe((typed) => this.write(typed));
  }

  protected write(entered: unknown): void {
    this.draft().write(this.step(), { [this.input().key]: storedValueOf(this.input(), entered) });
  }

  protected onRadioOptionChange(filters: boolean): void {
    this.narrow(filters);
    if (!filters && !isEmptyValue(this.value())) this.write(null);
  }

  private narrow(filters: boolean): void {
    this.filters.set(filters);
    if (filters && this.hasRadio()) this.step().filters.add(this.input().key);
    else this.step().filters.delete(this.input().key);
  }

  protected readonly copyEmail = () => this.util.copyToClipBoard(this.text() + this.emailSuffix());
}
