import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { keepEntered } from '~/core/forms/keep-entered';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { CatalogueService } from '~/inventory/shared/catalogue-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { ChosenItems, itemOptions } from '../chosen-items/chosen-items';
import { ChosenItemsComponent } from '../chosen-items/chosen-items-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';
import { starterItems } from './starter-restocking-items';

type Count = string | number | null;

/** Adds the usual consumables to every property. */
@Component({
  selector: 'vesk-restocking-onboarding',
  imports: [
    ButtonComponent,
    ChosenItemsComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PlaceholderCardsComponent,
    SelectComponent,
    StepFrameComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './restocking-onboarding-component.html',
  styleUrl: './restocking-onboarding-component.scss',
})
export class RestockingOnboardingComponent {
  private readonly catalogue = inject(CatalogueService);
  private readonly host = stepHost();

  protected readonly categories = query(() => this.catalogue.categories());
  private readonly starters = computed(() => {
    const categories = this.categories.data();
    return categories && starterItems(categories);
  });
  protected readonly list = new ChosenItems(this.starters);
  protected readonly categoryItems = computed(() => itemOptions(this.starters()));

  protected readonly itemForm = new FormGroup({
    itemName: new FormControl<number | null>(null, Validators.required),
    current: new FormControl<Count>(null),
    min: new FormControl<Count>(null),
    max: new FormControl<Count>(null),
  });
  protected readonly submission = new Submission(this.itemForm);
  protected readonly form = new FormGroup({
    whereToOrder: new FormControl('', { nonNullable: true }),
    whereToShip: new FormControl('', { nonNullable: true }),
  });

  constructor() {
    keepEntered(new FormGroup({ item: this.itemForm, wishes: this.form }));
  }

  protected selectItemName(categoryId: number): void {
    const starter = this.starterOf(categoryId);
    if (starter) this.itemForm.patchValue({ current: starter.current, min: starter.min, max: starter.max });
  }

  protected addItem(): void {
    if (!this.submission.check()) return;
    const { itemName, current, min, max } = this.itemForm.getRawValue();
    const starter = this.starterOf(itemName);
    if (!starter) return;
    const item = { ...starter, current: countOf(current), min: countOf(min), max: countOf(max) };
    this.list.all.update((items = []) => [...items, item]);
    this.submission.reset();
  }

  protected readonly saveItems = pressAction(
    async () => {
      if (this.itemForm.value.itemName) this.addItem();
      const { whereToOrder, whereToShip } = this.form.getRawValue();
      const isSaved = await this.list.create(({ current, min, max }) => ({
        where_to_order: whereToOrder,
        restocking_notes: whereToShip,
        current_quantity: current,
        min_quantity: min,
        max_quantity: max,
        add_to_cleaning_checklist: null,
      }));
      await this.host.finish(
        'inventoryAutomation',
        isSaved
          ? 'Items saved succesfully'
          : 'All properties have these items already. Change them under Restocking.',
      );
    },
    10_000,
    'Error saving items',
  );

  private starterOf(categoryId: number | null) {
    return this.starters()?.find((starter) => starter.categoryId === categoryId);
  }
}

function countOf(value: Count): number | null {
  return value === null || value === '' ? null : Number(value);
}
