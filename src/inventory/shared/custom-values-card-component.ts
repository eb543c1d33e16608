import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { CustomFieldModel } from '~/integrations/shared/custom-field';
import { IntegrationsService } from '~/integrations/shared/integrations-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { CustomFieldRecord } from '../custom-fields/custom-field-choices';
import { getCustomFields } from '../custom-fields/custom-values';

/**
 * Shows a record's values of the account's custom fields, and links to changing them or defining the first field:
 *
 *     <app-custom-values-card modelType="RoomObject" [record]="item" />
 */
@Component({
  selector: 'app-custom-values-card',
  imports: [CardComponent, LoadErrorComponent, TextComponent, TranslatePipe],
  template: `
    <vesk-card>
      <header>
        <h2 class="header-inline">{{ 'Custom Fields' | translate }}</h2>
        @if (rows().length) {
          <vesk-text class="link" actionBody="Edit" (action)="editCustomFields()" />
        }
      </header>
      @for (row of rows(); track row.key) {
        <p class="secondary-body-inline">{{ row.name }}: {{ row.value || ('N/A' | translate) }}</p>
      } @empty {
        @if (definitions.data()) {
          <p class="secondary-body-inline">{{ 'No custom fields added.' | translate }}</p>
          <p><vesk-text class="link" actionBody="Create Custom Field" (action)="addCustomField()" /></p>
        } @else {
          <vesk-load-error [query]="definitions" />
        }
      }
    </vesk-card>
  `,
  styles: `
    :host {
      display: block;
    }

    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
    }

    h2 {
      margin: 0;
    }

    p {
      margin: 8px 0 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class CustomValuesCardComponent {
  private readonly integrations = inject(IntegrationsService);
  private readonly panel = inject(RightSidePanelService);

  readonly modelType = input.required<CustomFieldModel>();
  readonly record = input.required<CustomFieldRecord>();

  protected readonly definitions = query(() => this.integrations.customFields(this.modelType()));
  protected readonly rows = computed(() => {
    const definitions = this.definitions.data();
    return definitions ? getCustomFields(this.modelType(), this.record().custom_fields, definitions) : [];
  });

  protected editCustomFields(): Promise<void> {
    const { id, custom_fields } = this.record();
    return this.panel.navigateTo('more/custom-fields', {
      modelType: this.modelType(),
      instance: { id, custom_fields },
    });
  }

  protected addCustomField(): Promise<void> {
    return this.panel.navigateTo('integrations/add-custom-field', { modelType: this.modelType() });
  }
}
