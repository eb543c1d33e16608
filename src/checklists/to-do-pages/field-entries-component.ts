/*
 * Presents the custom fields held by a `FieldEntries` object, which the page creates and passes
 * in, so that this component and the page's form work on the same controls. It keeps no copy of
 * the fields; it only derives which types each shown field may take, again whenever the types or
 * the list of shown fields change.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { TaskCategoryOption } from '~/models/to-do-card';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { leastChoices, offeredTypes } from '../to-do-fields';
import type { FieldEntries } from './field-entries';
import { LONGEST_LABEL, hasLabelLimit } from './field-entries';

/** The custom fields of a to-do, on the pages that add and edit to-dos. */
@Component({
  selector: 'app-field-entries',
  imports: [
    CardComponent,
    CheckboxComponent,
    DividerComponent,
    ErrorMessageComponent,
    ImageComponent,
    InputComponent,
    NgTemplateOutlet,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './field-entries-component.html',
  styles: `
    @use '../lines';

    .add-option {
      --text-color: var(--vesk-accent);
    }
    .remove {
      justify-self: end;
    }
  `,
  host: { class: 'fields' },
})
export class FieldEntriesComponent {
  readonly entries = input.required<FieldEntries>();
  readonly types = input.required<readonly TaskCategoryOption[]>();
  /** The `Submission` of the page's form. */
  readonly submission = input.required<{ submitted(): boolean; hideErrors(): void }>();
  /** Each field on its own card, or below its own heading. */
  readonly layout = input.required<'cards' | 'headed'>();
  readonly requiredText = input.required<string>();
  readonly addText = input.required<string>();

  /**
   * A template reaches only members of its class, so the imported constant and functions are
   * repeated here.
   */
  protected readonly longestLabel = LONGEST_LABEL;
  protected readonly hasLabelLimit = hasLabelLimit;
  protected readonly leastChoices = leastChoices;

  /** The types to choose from, by field. A stored field can keep a type that is not offered any more. */
  protected readonly typeItems = computed(() => {
    const offered = offeredTypes(this.types());
    // Filters the full list, so the order of `types` is kept. If A and B exist and only A is
    // offered, a field stored as B gets both, and a new field, which has no stored name, gets A.
    const itemsFor = (stored?: string) =>
      this.types()
        .filter((type) => offered.includes(type) || type.name === stored)
        .map(({ name }) => ({ value: name, viewValue: name }));
    // Keyed by the entry object itself, so a lookup still fits after other fields are removed. The
    // stored type counts, not the one selected now, so a person who switches away from an old type
    // can switch back.
    return new Map(
      this.entries()
        .shown()
        .map((entry) => [entry, itemsFor(entry.controls.stored.value?.name)]),
    );
  });
}
