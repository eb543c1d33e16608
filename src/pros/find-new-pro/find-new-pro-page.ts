import { Component, computed, inject, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { type Query, query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { isolate } from '~/core/format/isolate';
import { FormDirective, sameEntries } from '~/core/forms/form-directive';
import { isFinalRefusal } from '~/core/http/api-error';
import { Leaving } from '~/core/navigation/leaving';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { AddressPricesService } from '~/properties/shared/address-prices-service';
import { NoPropertiesComponent } from '~/properties/shared/no-properties-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TwoColumnRowComponent } from '~/ui-kit/elements/two-column-row/two-column-row-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { ListChoice, type ListName } from '../list-choice';
import { InstantPricesComponent } from '../shared/instant-prices-component';
import { allowsFindNewPros } from '../shared/priority-list';
import { hasPrivatePro } from '../shared/pro-filters';
import { ProsService } from '../shared/pros-service';
import type { Criteria, Gender } from './criteria';
import { CriteriaCardsComponent } from './criteria-cards-component';
import { CriteriaService } from './criteria-service';

const LIST_PAGE = 'job-request-workflows';

/** The unsaved changes. */
interface Changes {
  allowsFindNewPros?: boolean;
  criteria?: Partial<Criteria>;
  gender?: Gender | null;
}

/**
 * Sets whether new pros are searched for a list, and what they must bring to work at its property. Parameters:
 * `addressId`, `categoryId`, and `backPage` from the page of the list.
 */
@Component({
  selector: 'app-find-new-pro-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CriteriaCardsComponent,
    ErrorMessageComponent,
    FilterComponent,
    FormDirective,
    InstantPricesComponent,
    LoadErrorComponent,
    NoPropertiesComponent,
    PageComponent,
    TextComponent,
    ToggleComponent,
    TranslatePipe,
    TwoColumnRowComponent,
  ],
  templateUrl: './find-new-pro-page.html',
  styleUrl: './find-new-pro.scss',
})
export class FindNewProPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly pros = inject(ProsService);
  private readonly criteriaService = inject(CriteriaService);
  private readonly prices = inject(AddressPricesService);
  private readonly panel = inject(RightSidePanelService);
  private readonly leaving = inject(Leaving);
  private readonly pages = inject(PageFinder);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);

  protected readonly choice = new ListChoice(CLEANING_CATEGORY_ID);
  private readonly allPros = query(() => this.pros.all);
  private readonly settings = query(() => this.client.settings);
  private readonly list = this.ofList(({ addressId, categoryId }) =>
    this.pros.priorityList(categoryId, addressId),
  );
  private readonly criteria = this.ofList(({ addressId }) => this.criteriaService.criteria(addressId));
  protected readonly priceTable = this.ofList(({ addressId }) => this.prices.priceTable(addressId));
  protected readonly reads = together(
    this.choice.properties,
    this.choice.categories,
    this.allPros,
    this.settings,
    this.list,
    this.criteria,
  );

  private readonly changes = signal(this.params.get<Changes>('changes') ?? {});
  protected readonly error = signal('');

  private readonly stored = computed(() => {
    const [list, criteria, settings] = [this.list.data(), this.criteria.data(), this.settings.data()];
    if (!list || !criteria || !settings || !this.allPros.data()) return null;
    const { gender } = settings.homekeeper_preferences;
    return { allowsFindNewPros: allowsFindNewPros(list), criteria, gender: gender === 'any' ? null : gender };
  });
  protected readonly shown = computed(() => {
    const stored = this.stored();
    const changes = this.changes();
    return stored && { ...stored, ...changes, criteria: { ...stored.criteria, ...changes.criteria } };
  });
  protected readonly isChanged = computed(() => !sameEntries(this.shown(), this.stored()));

  /** The search does not work outside the US, so it can't be switched on there. */
  protected readonly isOutsideUs = computed(
    () => this.choice.property()?.country_code !== 'US' && !this.stored()?.allowsFindNewPros,
  );

  private readonly ownsPro = computed(() => hasPrivatePro(this.allPros.data() ?? []));
  protected readonly hasCategoryFilter = computed(() => this.viewer.isRental() || this.ownsPro());
  protected readonly propertyItems = computed(() =>
    (this.choice.properties.data() ?? []).map((property) => ({
      value: property.id,
      viewValue: fullName(property),
      isName: true,
    })),
  );
  protected readonly services = computed(() => {
    const category = this.choice.category();
    return category && this.priceTable.data()?.filter(({ key }) => key.includes(category.key));
  });
  protected readonly canEditPrices = computed(
    () => this.choice.category()?.id === CLEANING_CATEGORY_ID && this.pages.offers('edit-prices'),
  );

  protected readonly save = pressAction(async () => {
    const [name, stored, shown] = [this.choice.list(), this.stored(), this.shown()];
    if (!name || !stored || !shown) return;

    const isSwitched = shown.allowsFindNewPros !== stored.allowsFindNewPros;
    if (isSwitched && !shown.allowsFindNewPros && !this.ownsPro()) {
      this.util.showError(
        'You must have at least 1 private pro on your list to stop allowing Find New Pro.',
        10_000,
      );
      return this.showList(name);
    }
    if (isSwitched) {
      await this.pros.moveProToCollection(name.addressId, name.categoryId, shown.allowsFindNewPros);
      if (shown.allowsFindNewPros) void this.onboarding.markGoalAsCompleted('selectFindNewPros');
    }
    const { gender } = this.changes();
    if (gender !== undefined) await this.saveGender(gender ?? 'any');
    await this.criteriaService.saveMetadata(name.addressId, this.changes().criteria ?? {});
    await this.showList(name);
  }, this.error);

  protected change(change: Changes): void {
    this.changes.update((changes) => ({ ...changes, ...change }));
  }

  protected changeCriteria(change: Partial<Criteria>): void {
    this.change({ criteria: { ...this.changes().criteria, ...change } });
  }

  protected changeProperty(addressId: number, filter: FilterComponent): void {
    if (addressId === this.choice.property()?.id) return;
    this.changeList({ addressId }, filter, 'allowsFindNewPros', 'criteria');
  }

  /** Unsaved criteria stay, since they belong to the property. */
  protected changeServiceCategory(categoryId: number, filter: FilterComponent): void {
    if (categoryId === this.choice.category()?.id) return;
    this.changeList({ categoryId }, filter, 'allowsFindNewPros');
  }

  protected goToEditPricesPage(): void {
    this.params.set({ changes: this.changes() });
    void this.panel.navigateTo('edit-prices', { addressId: this.choice.property()?.id });
  }

  private changeList(choice: Partial<ListName>, filter: FilterComponent, ...lost: (keyof Changes)[]): void {
    // The filter shows the former list until the person has agreed.
    filter.writeValue(filter.newValue());
    const isLost = lost.some((key) => !sameEntries(this.shown()?.[key], this.stored()?.[key]));
    this.leaving.leave(isLost, () => {
      this.forget(...lost);
      this.choice.choose(choice);
    });
  }

  private async saveGender(gender: Gender): Promise<void> {
    try {
      await this.client.saveClientSettings({ homekeeper_preferences: { gender } });
    } catch (error) {
      // A refused preference returns to its old value, so that the next press saves the rest.
      if (isFinalRefusal(error)) this.forget('gender');
      throw error;
    }
  }

  private showList(name: ListName): Promise<void> {
    return this.params.get('backPage') === LIST_PAGE
      ? this.panel.leavePage(this.params, { backPage: LIST_PAGE, values: name })
      : this.panel.replacePage(this.params, LIST_PAGE, name);
  }

  private forget(...keys: (keyof Changes)[]): void {
    const kept = Object.entries(this.changes()).filter(([key]) => !keys.includes(key as keyof Changes));
    this.changes.set(Object.fromEntries(kept));
    this.params.set({ changes: undefined });
  }

  private ofList<T>(source: (name: ListName) => QuerySource<T>): Query<T> {
    return query(() => {
      const name = this.choice.list();
      return name && source(name);
    });
  }
}

function fullName({ address_name, address1, address2, city, zip }: Address): string {
  return address_name || `${[address1, address2 ?? '', city].filter(Boolean).map(isolate).join(' ')}, ${zip}`;
}
