import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { pressAction } from '~/core/util/press-action';
import { CatalogueService } from '~/inventory/shared/catalogue-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { ChosenItems, itemOptions } from '../chosen-items/chosen-items';
import { ChosenItemsComponent } from '../chosen-items/chosen-items-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

// Not translated: a name in the catalogue.
/** Not proposed, since the list has a stove and an oven already. */
const NOT_PROPOSED = 'Stove + Oven Combo';

/** Adds the usual assets to every property. */
@Component({
  selector: 'app-add-maintenance-items-onboarding',
  imports: [
    ButtonComponent,
    ChosenItemsComponent,
    FormDirective,
    LoadErrorComponent,
    PlaceholderCardsComponent,
    SelectComponent,
    StepFrameComponent,
    TextComponent,
  ],
  template: `
    <app-step-frame step="selectMaintenance" title="Add Assets" titleInPanel="Add Maintenance Items">
      <vesk-text
        body="Smart maintenace helps you track and maintain your property's assets. Add your appliances and other important items to get started:"
      />
      @if (list.all()) {
        <form class="field-columns" [veskForm]="submission" [alsoChanged]="list.isChanged()">
          <vesk-select
            label="Add new item"
            icon="assets/svg/list.svg"
            errorMessage="Please select an item."
            [items]="maintenanceItems()"
            [form]="form.controls.newItem"
          />
          <vesk-button class="secondary" text="+ Add Item" [action]="addItem" />
        </form>
        <app-chosen-items [list]="list" />
        <vesk-button class="primary full-width" text="Save Items" [action]="saveItems" />
      } @else {
        <vesk-load-error [query]="categories"><vesk-placeholder-cards height="605px" /></vesk-load-error>
      }
    </app-step-frame>
  `,
  styles: `
    form {
      grid-template-columns: minmax(0, 1fr) minmax(120px, max-content);
      gap: 0 8px;
    }
  `,
})
export class AddMaintenanceItemsOnboardingComponent {
  private readonly catalogue = inject(CatalogueService);
  private readonly host = stepHost();

  protected readonly categories = query(() => this.catalogue.categories());
  private readonly assets = computed(() =>
    this.categories
      .data()
      ?.filter(({ consumable }) => !consumable)
      .map(({ id, name, default_icon_url }) => ({ categoryId: id, name, icon: default_icon_url })),
  );
  protected readonly list = new ChosenItems(() => this.assets()?.filter(({ name }) => name !== NOT_PROPOSED));
  protected readonly maintenanceItems = computed(() => itemOptions(this.assets()));

  protected readonly form = new FormGroup({
    newItem: new FormControl<number | null>(null, Validators.required),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly addItem = () => {
    if (!this.submission.check()) return;
    const { newItem } = this.form.value;
    const asset = this.assets()?.find(({ categoryId }) => categoryId === newItem);
    // Adds a copy, since the same asset may be listed several times.
    if (asset) this.list.all.update((items = []) => [{ ...asset }, ...items]);
  };

  protected readonly saveItems = pressAction(
    async () => {
      this.submission.hideErrors();
      await this.list.create();
      await this.host.finish('selectMaintenance', 'Items saved succesfully');
    },
    5000,
    'Error saving items',
  );
}
