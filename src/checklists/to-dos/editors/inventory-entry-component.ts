import { Component, computed, inject, input, output } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CatalogueService } from '~/inventory/shared/catalogue-service';
import { GenomeService } from '~/inventory/shared/genome-service';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { type ItemSuggestion, consumableChoices, itemSuggestions } from '../../counted-items';
import type { ToDoDraft } from '../editing/to-do-draft';

/** The restocking item that a to-do counts. */
@Component({
  selector: 'app-inventory-entry',
  imports: [AutoCompleteComponent, ImageComponent, LoadErrorComponent, SelectComponent, TranslatePipe],
  template: `
    @let controls = draft().form.controls;
    <header>
      <h4>{{ 'Take Inventory' | translate }}</h4>
      <vesk-image
        class="no-margin"
        src="assets/svg/trash.svg"
        width="16"
        label="Remove"
        (action)="removed.emit()"
      />
    </header>
    <vesk-auto-complete
      helperText="Item name"
      showsValue
      [form]="controls.itemName"
      [searchFunction]="searchInventoryItems"
      [minSearchLength]="1"
      [searchDebounceTime]="0"
      (itemSelected)="selectInventorySuggestion($event)"
      (keydown.enter)="$event.defaultPrevented || entered.emit()"
    />
    <vesk-select
      helperText="Category..."
      [items]="categoryItems()"
      [form]="controls.itemCategory"
      (optionChange)="entered.emit()"
    />
    <vesk-load-error noLoader [query]="categories" />
    <p class="small-body-inline">
      {{
        'When a pro completes this, the matching restocking item will be updated (or added if not present).'
          | translate
      }}
    </p>
  `,
  styles: `
    @use 'parts';

    :host {
      @include parts.stack;
    }
    header {
      @include parts.line;
    }
    h4 {
      @include parts.heading;
    }
    p {
      margin: 0;
    }
    vesk-load-error:empty {
      display: none;
    }
  `,
})
export class InventoryEntryComponent {
  private readonly genome = inject(GenomeService);
  private readonly catalogue = inject(CatalogueService);

  readonly draft = input.required<ToDoDraft>();
  /** Emits after Enter, or the choice of a suggestion or category. */
  readonly entered = output();
  readonly removed = output();

  protected readonly categories = query(() => this.catalogue.categories());
  protected readonly categoryItems = computed(() => consumableChoices(this.categories.data() ?? []));

  /** Suggests nothing after a failure. */
  protected readonly searchInventoryItems = async (search: string): Promise<ItemSuggestion[]> => {
    const page = await this.genome
      .getInventoryRoomObjects({ search, consumable: true, per_page: 10 })
      .catch(() => null);
    return itemSuggestions(page?.rows ?? [], (name) => name.toLowerCase());
  };

  protected selectInventorySuggestion({ categoryId }: ItemSuggestion): void {
    this.draft().form.controls.itemCategory.setValue(categoryId);
    this.entered.emit();
  }
}
