import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import { Steps } from '~/core/data/steps';
import { together } from '~/core/data/together';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { HelpTipComponent } from '~/ui-kit/layout/help-tip/help-tip-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { Sources } from '../connections/sources';
import { IntegrationsService } from '../shared/integrations-service';
import type { OverridableField } from '../source-mapping';
import { type MappingRow, NONE, getNotMappedFields, getParsedVariables, mappingRows } from './mapping-rows';
import { SampleReservationComponent } from './sample-reservation-component';

/** Which value of a source fills each field of its stays. Parameter: `integrationId`. */
@Component({
  selector: 'app-integration-settings',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormsModule,
    HelpTipComponent,
    ImageComponent,
    LoadErrorComponent,
    PlaceholderCardsComponent,
    SampleReservationComponent,
    ScrollWrapperComponent,
    SelectComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './integration-settings-page.html',
  styleUrl: './integration-settings-page.scss',
})
export class IntegrationSettingsPage {
  private readonly integrations = inject(IntegrationsService);
  private readonly queries = inject(QueryClient);
  private readonly panel = inject(RightSidePanelService);
  protected readonly window = inject(WindowService);
  private readonly id = Number(inject(PageParams).get('integrationId'));

  private readonly sources = new Sources();
  protected readonly source = computed(() => this.sources.byId(this.id));
  private readonly mappings = query(() => (this.id ? this.integrations.mappings(this.id) : null));
  private readonly ownFields = query(() => (this.id ? this.integrations.overridableFields(this.id) : null));
  private readonly variables = query(() => (this.id ? this.integrations.mappingVariables(this.id) : null));
  private readonly customFields = query(() => this.integrations.customFields());
  private readonly reads = [
    ...this.sources.reads,
    this.mappings,
    this.ownFields,
    this.variables,
    this.customFields,
  ];
  protected readonly load = together(...this.reads);
  protected readonly isLoaded = computed(() => this.reads.every((read) => read.data()));

  /** The person's choices: `chosen` by the mapping's id, `shownToPros` by the custom field's. */
  private readonly chosen = signal<Partial<Record<number, string>>>({});
  private readonly shownToPros = signal<Partial<Record<string, boolean>>>({});
  protected readonly options = computed(() => getParsedVariables(this.variables.data() ?? []));
  protected readonly rows = computed(() =>
    mappingRows(this.mappings.data() ?? [], this.customFields.data() ?? []).map((row) => ({
      ...row,
      sourceData: this.chosen()[row.id] ?? row.sourceData,
    })),
  );
  protected readonly hoveredFieldName = signal<string | null>(null);
  protected readonly savingText = signal('');
  private clearing?: ReturnType<typeof setTimeout>;

  private readonly saves = new SaveQueue(() => this.saveAndSync(), 1000);
  private readonly visibilitySaves = new SaveQueue(
    (is_visible_to_homekeeper: boolean, id) =>
      this.integrations.updateCustomField(Number(id), { is_visible_to_homekeeper }),
    0,
    (id) => this.shownToPros.update((shown) => ({ ...shown, [id]: undefined })),
  );

  private readonly creations = new Steps();
  protected readonly creationError = signal('');
  private readonly notMapped = computed<OverridableField[]>(() => {
    const [mappings, ownFields, customFields] = [
      this.mappings.data(),
      this.ownFields.data(),
      this.customFields.data(),
    ];
    return mappings && ownFields && customFields
      ? getNotMappedFields([...ownFields, ...customFields], mappings)
      : [];
  });

  constructor() {
    leaveWhen(
      () => !this.id || (this.sources.isLoaded() && !this.load.fetching() && !this.source()),
      'integrations/all',
    );
    effect(() => {
      if (this.notMapped().length) untracked(() => void this.saveNotMappedFields());
    });
  }

  /** Creates the missing mappings, since a field has a row only once it has a mapping. */
  protected readonly saveNotMappedFields = async () => {
    this.creationError.set('');
    const creations = this.notMapped().map(({ id, type }) =>
      this.creations.run(`${type}-${id}`, () =>
        this.integrations.saveNewReservationSourceMapping({
          field_id: id,
          field_type: type,
          guest_reservation_source_id: this.id,
          source_data: null,
        }),
      ),
    );
    await Promise.all(creations).catch((error: unknown) => this.creationError.set(errorMessage(error)));
  };

  protected choose({ id }: MappingRow, sourceData: string): void {
    this.chosen.update((chosen) => ({ ...chosen, [id]: sourceData }));
    this.saves.push(null);
  }

  protected isVisible({ isCustom, customField }: MappingRow): boolean {
    if (!customField) return !isCustom;
    return this.shownToPros()[customField.id] ?? customField.is_visible_to_homekeeper;
  }

  protected setVisible({ customField }: MappingRow, isVisible: boolean): void {
    if (!customField) return;
    this.shownToPros.update((shown) => ({ ...shown, [customField.id]: isVisible }));
    this.visibilitySaves.push(isVisible, customField.id);
    this.saves.push(null);
  }

  protected addCustomField(): Promise<void> {
    return this.panel.navigateTo('integrations/add-custom-field');
  }

  private async saveAndSync(): Promise<void> {
    const chosen = this.chosen();
    clearTimeout(this.clearing);
    this.savingText.set('Saving...');
    try {
      // Reads the mappings anew, since all are saved together.
      const mappings = await this.queries.fetch(this.integrations.mappings(this.id), 0);
      await this.integrations.updateIntegrationFields({
        guest_reservation_source_id: this.id,
        mappings: mappingRows(mappings, []).map(({ id, sourceData: stored }) => {
          const sourceData = chosen[id] ?? stored;
          return {
            guest_reservation_source_mapping_id: id,
            source_data: sourceData === NONE ? null : sourceData,
          };
        }),
      });
      // Forgets the saved choices, so that later changes by others show.
      this.chosen.update((now) =>
        Object.fromEntries(Object.entries(now).filter(([id, source]) => chosen[Number(id)] !== source)),
      );
      await this.integrations.startSyncReservation(this.id);
    } catch (error) {
      this.savingText.set('Error Saving');
      throw error;
    }
    this.savingText.set('Saved & Synced Successfully');
    this.clearing = setTimeout(() => this.savingText.set(''), 3000);
  }
}
