/*
 * Builds one form for a field's definition and for a record's value, and saves the two through
 * separate requests. With an id, the loaded definitions yield `editingField`, which fills the form
 * through `submission` and decides in `save` between `update` and `add`. On an update, only
 * administrators send the definition, while a changed value is sent for whoever came with a
 * record. Saving and deleting both end in `finish`, which reports success and then leaves the
 * page, passing the record along after an update.
 */
import { Component, computed, DestroyRef, effect, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { SingleCreation } from '~/core/data/single-creation';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { CustomField, CustomFieldModel } from '~/integrations/shared/custom-field';
import { type CustomFieldChange, IntegrationsService } from '~/integrations/shared/integrations-service';
import type { SelectItem } from '~/models/select-item';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { type CustomFieldRecord, FIELD_TYPES, MODEL_TYPES } from './custom-field-choices';

/**
 * Defines a custom field, by default for records of the kind `modelType`. With `customFieldId` it edits a field. With
 * `instance`, a record of that kind, it also sets the record's value.
 */
@Component({
  selector: 'app-add-custom-field',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
    TextComponent,
  ],
  templateUrl: './add-custom-field-page.html',
})
export class AddCustomFieldPage {
  private readonly params = inject(PageParams);
  private readonly integrations = inject(IntegrationsService);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  protected readonly viewer = inject(Viewer);
  private readonly inPanel = inject(IN_PANEL);
  private readonly life = inject(DestroyRef);

  protected readonly fieldTypes = FIELD_TYPES;
  protected readonly modelTypes = MODEL_TYPES;
  protected readonly visibilityTypes: SelectItem<boolean>[] = [
    { value: true, viewValue: 'Public (Visible to all pros)' },
    { value: false, viewValue: 'Private (Visible to only you)' },
  ];

  protected readonly id = this.params.get<number>('customFieldId');
  private readonly modelType = this.params.get<CustomFieldModel>('modelType');
  /**
   * Kept only together with a field id, so a page with a record is one that edits.
   */
  protected readonly instance = this.id ? this.params.get<CustomFieldRecord>('instance') : undefined;

  /**
   * A new field has nothing to load, so without an id the source is null.
   */
  protected readonly definitions = query(() => (this.id ? this.integrations.customFields() : null));
  protected readonly editingField = computed(() => this.definitions.data()?.find(({ id }) => id === this.id));

  protected readonly form = new FormGroup({
    field_name: new FormControl('', { nonNullable: true, validators: Validators.required }),
    field_type: new FormControl<CustomField['field_type'] | null>(null, Validators.required),
    visibility: new FormControl<boolean | null>(null, Validators.required),
    default_value: new FormControl('', { nonNullable: true }),
    value: new FormControl('', { nonNullable: true }),
    model_type: new FormControl(this.modelType ?? null, Validators.required),
  });
  /**
   * Turns the field into the form's shape: the flag is called `visibility` here, and the two
   * values become text for their inputs. Gives undefined as long as no field is found.
   */
  protected readonly submission = new Submission(this.form, () => {
    const field = this.editingField();
    return (
      field && {
        ...field,
        visibility: field.is_visible_to_homekeeper,
        default_value: String(field.default_value ?? ''),
        value: this.handedValue(field),
      }
    );
  });

  /**
   * Identifies a definition by its name and model type, in the same order as the key in `add`.
   */
  private readonly creation = new SingleCreation(
    this.integrations.customFields(),
    ({ field_name, model_type }) => [field_name, model_type],
  );

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
    // Members without a record have nothing to do here, as the definition is disabled for them.
    leaveWhen(() => this.viewer.isMember() && !this.instance, 'more/custom-fields');
    effect(() => {
      // Takes `value` out, so that it stays editable for members when the other controls are
      // disabled.
      const { value: _value, ...definition } = this.form.controls;
      if (this.viewer.isMember()) Object.values(definition).forEach((control) => control.disable());
    });
  }

  protected readonly save = async (): Promise<void> => {
    // Only marks the missing fields: the back end decides whether the input is complete.
    this.submission.check();
    const field = this.editingField();
    try {
      // Awaited inside the `try`, since a promise that is merely returned would reject past the
      // `catch`.
      await (field ? this.update(field) : this.add());
    } catch (error) {
      this.util.showError(errorMessage(error, 'Error saving custom field'));
    }
  };

  protected async deleteCustomField({ id, field_name: name }: CustomField): Promise<void> {
    const isConfirmed = await this.confirmService.confirm({
      title: 'Delete Custom Field',
      body: `${translate('Are you sure you want to delete "{name}"?', { name })} ${translate('Its values go too, wherever it was filled in.')}`,
      backText: 'Cancel',
      confirmText: 'Delete',
      isDestructive: true,
    });
    if (!isConfirmed) return;
    const loading = this.util.showLoading();
    try {
      await this.integrations.deleteCustomField(id);
      await this.finish('Custom field deleted successfully');
    } catch (error) {
      this.util.showError(errorMessage(error, 'Error deleting custom field'));
    } finally {
      // Runs after success and failure alike, and after `finish`, so the indicator stays until
      // leaving is done.
      loading.dismiss();
    }
  }

  private async add(): Promise<void> {
    // The raw value holds every control, disabled ones too; `definitionOf` then takes out the
    // record's value.
    const definition = definitionOf(this.form.getRawValue());
    await this.creation.save([definition.field_name, definition.model_type], {
      create: () => this.integrations.addCustomField(definition),
      update: (id) => this.integrations.updateCustomField(id, definition),
    });
    await this.finish('Custom field added successfully');
  }

  /**
   * The definition goes first: if that request fails, the value is not sent.
   */
  private async update(field: CustomField): Promise<void> {
    const { value } = this.form.getRawValue();
    // Group managers can't define fields, but they set the values of their records.
    if (this.viewer.isAdmin()) {
      await this.integrations.updateCustomField(field.id, definitionOf(this.submission.changes()));
    }
    let { instance } = this;
    if (instance && this.modelType && value !== this.handedValue(field)) {
      // Clearing a '4' gives '', which is sent as null, while '0' goes out as it is, because a
      // non-empty string is truthy.
      const custom_fields = { [field.field_key]: value || null };
      await this.integrations.updateCustomFieldValues({ custom_fields }, this.modelType, instance);
      // A merged copy, so the record that goes back has the new value next to its other ones, and
      // the object from the parameters stays unchanged.
      instance = { ...instance, custom_fields: { ...instance.custom_fields, ...custom_fields } };
    }
    // Without a record this passes undefined, and `finish` falls back to its empty default.
    await this.finish('Custom field updated successfully', instance && { instance });
  }

  private handedValue({ field_key }: CustomField): string {
    // Uses `??` and not `||`, so that 0 and false become '0' and 'false', while null or a missing
    // value becomes ''.
    return String(this.instance?.custom_fields?.[field_key] ?? '');
  }

  private async finish(message: string, values: PageValues = {}): Promise<void> {
    // Shown first, so the message appears even if the page is gone and the rest is skipped.
    this.util.showSuccess(message);
    // Closes nothing: the panel may show another page by now.
    if (this.life.destroyed) return;
    // People who came from a record return to it.
    if (this.inPanel() && !this.modelType) this.panel.closeRightSidePanel();
    else await this.panel.leavePage(this.params, { values });
  }
}

/** The form's definition, complete or not. */
function definitionOf({
  visibility,
  value: _ofRecord,
  ...definition
}: ReturnType<AddCustomFieldPage['submission']['changes']>): CustomFieldChange {
  // Tests for undefined, not for falsiness: private is `false` and has to be sent. Changes of `{
  // visibility: false }` give `{ is_visible_to_homekeeper: false }`, while changes without
  // `visibility` leave the flag out.
  return {
    ...definition,
    ...(visibility !== undefined && { is_visible_to_homekeeper: visibility }),
  } as CustomFieldChange;
}
