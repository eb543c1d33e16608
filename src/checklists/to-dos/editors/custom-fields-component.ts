import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToDosProvider } from '../../shared/to-dos-provider';
import { FIELD_TYPES, leastChoices, offeredTypes } from '../../to-do-fields';
import { type FieldForm, type ToDoDraft, control } from '../editing/to-do-draft';

/** The custom fields of a to-do: questions that the pro answers. */
@Component({
  selector: 'app-custom-fields',
  imports: [
    CheckboxComponent,
    ImageComponent,
    InputComponent,
    LoadErrorComponent,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './custom-fields-component.html',
  styleUrl: './custom-fields-component.scss',
})
export class CustomFieldsComponent {
  private readonly toDos = inject(ToDosProvider);

  readonly draft = input.required<ToDoDraft>();

  protected readonly catalogue = query(() => this.toDos.taskCategoryOptions);
  /** The types to choose from, without the count field, which comes with the inventory entry. */
  protected readonly customFieldTypes = computed(() =>
    offeredTypes(this.catalogue.data() ?? [])
      .filter(({ name }) => name !== FIELD_TYPES.count)
      .map(({ name }) => ({ value: name, viewValue: name })),
  );

  protected readonly fields = computed(() => {
    const forms = this.draft().form.controls.fields.controls;
    const { fields } = this.draft().value();
    return forms.map((form, index) => {
      const type = fields[index]?.type ?? '';
      // Also shows a stored type that is not offered.
      const shownType = { value: type, viewValue: translate(type) };
      return { form, shownType, least: leastChoices(type), choices: [...form.controls.choices.controls] };
    });
  });

  protected onFieldTypeChange(field: FieldForm, formerType: string): void {
    const type = field.controls.type.value;
    if (type === formerType) return;
    field.controls.choices.clear();
    if (leastChoices(type)) field.controls.choices.push([control(''), control('')]);
  }

  protected addOption(field: FieldForm): void {
    field.controls.choices.push(control(''));
  }
}
