/*
 * Lists the loaded custom fields as table rows, narrowed by model type and by a search in the
 * names. The page parameters hold the filters: the form starts from them and writes its changes
 * back, and `rows` is computed from them, not from the form. Adding a field and opening a row lead
 * to the same editing page, the latter with the field's id and the record, if there is one.
 * `canOpen` decides whether the table has a column for opening.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import type { CustomField, CustomFieldModel } from '~/integrations/shared/custom-field';
import { IntegrationsService } from '~/integrations/shared/integrations-service';
import type { SelectItem } from '~/models/select-item';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { type CustomFieldRecord, FIELD_TYPES, MODEL_TYPES } from './custom-field-choices';

/**
 * The account's custom fields. With the parameters `modelType` and `instance` it lists the fields of that record, whose
 * values can then be set.
 */
@Component({
  selector: 'app-custom-fields-page',
  imports: [
    AlertComponent,
    HeaderSelectComponent,
    InputComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SelectComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './custom-fields-page.html',
  styles: `
    .count {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 8px;
    }

    .skeleton {
      height: 48px;
      border-radius: 8px;
      background: var(--vesk-border);
    }

    .tall {
      height: 200px;
    }
  `,
})
export class CustomFieldsPage {
  protected readonly viewer = inject(Viewer);
  private readonly params = inject(PageParams);
  private readonly integrations = inject(IntegrationsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly window = inject(WindowService);
  private readonly inPanel = inject(IN_PANEL);

  /** Group managers can't define fields, but they set the values of their records. */
  protected readonly canOpen = computed(() => this.viewer.isAdmin() || !!this.instance());
  /**
   * The texts equal the keys in `rowOf`, so a column renamed here has to be renamed there.
   */
  protected readonly headers = computed(() => [
    'Field Name',
    'Model Type',
    'Field Type',
    'Visibility',
    ...(this.canOpen() ? ['Actions'] : []),
  ]);
  /** On a phone, all columns but the pencil are in sight. */
  protected readonly narrowWidths = computed(
    () =>
      `minmax(94px, 6fr) minmax(104px, 6fr) minmax(78px, 5fr) minmax(92px, 5fr) ${this.canOpen() ? '74px' : ''}`,
  );
  /**
   * The empty value stands for no filter. Items are taken out of their usual place and put last
   * with a plural label, after 'Pro', which `MODEL_TYPES` does not offer for new fields.
   */
  protected readonly modelTypeFilter: SelectItem<string>[] = [
    { value: '', viewValue: 'All Model Types' },
    ...MODEL_TYPES.filter(({ value }) => value !== 'RoomObject'),
    { value: 'Pro', viewValue: 'Pro' },
    { value: 'RoomObject', viewValue: 'Items' },
  ];
  protected readonly isWide = computed(() => this.window.isDesktopRes && !this.inPanel());

  private readonly modelType = this.params.get<CustomFieldModel>('modelType');
  protected readonly instance = computed(() => this.params.get<CustomFieldRecord>('instance'));
  protected readonly customFields = query(() => this.integrations.customFields(this.modelType));

  protected readonly selectedModelType = computed(() => this.params.get<string>('selectedModelType') ?? '');
  protected readonly search = computed(() => this.params.get<string>('search') ?? '');
  /**
   * Has to come after the two computed values above, which it reads for its start values.
   */
  protected readonly form = new FormGroup({
    selectedModelType: new FormControl(this.selectedModelType(), { nonNullable: true }),
    search: new FormControl(this.search(), { nonNullable: true }),
  });

  /**
   * Undefined until the data has loaded, unlike the empty list of a search without matches. A
   * search for 'CRI' is lowered to 'cri' and finds 'Cribs'; an empty one finds every name.
   */
  protected readonly rows = computed(() => {
    const [model, search] = [this.selectedModelType(), this.search().toLowerCase()];
    return this.customFields
      .data()
      ?.filter(({ model_type }) => !model || model_type === model)
      .filter(({ field_name }) => field_name.toLowerCase().includes(search))
      .map(rowOf);
  });

  constructor() {
    // `takeUntilDestroyed` without an argument needs the injection context, so the subscription is
    // made in the constructor.
    this.form.valueChanges.pipe(takeUntilDestroyed()).subscribe((filters) => this.params.set(filters));
  }

  protected addCustomField(): Promise<void> {
    // Passes no parameters, so the form opens empty and asks for the model type.
    return this.panel.navigateTo('integrations/add-custom-field');
  }

  /**
   * The record and its model type travel together, because the editing page saves a value only if
   * it has both. Without a record, that page gets just the id.
   */
  protected editCustomField({ id: customFieldId }: { id: number }): Promise<void> {
    const instance = this.instance();
    return this.panel.navigateTo('integrations/add-custom-field', {
      customFieldId,
      ...(instance && { instance, modelType: this.modelType }),
    });
  }
}

/**
 * The icon cell is built in every row, though `headers` names its column only for viewers who can
 * open a field. `id` has no column; `editCustomField` reads it.
 */
function rowOf({ id, field_name, model_type, field_type, is_visible_to_homekeeper }: CustomField) {
  return {
    id,
    'Field Name': { value: field_name },
    'Model Type': { value: nameIn(MODEL_TYPES, model_type) },
    'Field Type': { value: nameIn(FIELD_TYPES, field_type) },
    Visibility: { value: translate(is_visible_to_homekeeper ? 'Public' : 'Private') },
    Actions: { value: '', icon: 'assets/svg/pencil.svg' },
  };
}

/**
 * Falls back to the bare value: 'Booking' gives the translation of 'Job', but 'Pro' is in neither
 * list and comes out as it is.
 */
function nameIn(choices: readonly SelectItem<string>[], value: string): string {
  const choice = choices.find((choice) => choice.value === value);
  return choice ? translate(choice.viewValue) : value;
}
