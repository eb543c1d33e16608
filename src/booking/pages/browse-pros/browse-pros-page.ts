import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { controlOf } from '~/core/forms/control-of';
import { ModalService } from '~/core/modal/modal-service';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { categoryName } from '~/models/service-category';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { propertyItems } from '~/properties/shared/property-names';
import { pageProperty } from '~/pros/shared/page-property';
import { ProsService } from '~/pros/shared/pros-service';
import { PageComponent } from '~/shell/page/page-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import type { MarketplacePro } from './marketplace-pro';
import { NextStepsModalComponent } from './next-steps-modal-component';
import { ProCardComponent } from './pro-card-component';
import { getThumbtackCategory } from './thumbtack-categories';
import { ThumbtackProvider } from './thumbtack-provider';

/** The partner marketplace's pros near a property. Parameter: `address`, by default the current property. */
@Component({
  selector: 'app-browse-pros-page',
  imports: [
    ImageComponent,
    NeedsPropertyComponent,
    PageComponent,
    PlaceholderCardsComponent,
    ProCardComponent,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './browse-pros-page.html',
  styleUrls: ['../small-page.scss', './browse-pros-page.scss'],
})
export class BrowseProsPage {
  protected readonly params = inject(PageParams);
  private readonly prosService = inject(ProsService);
  private readonly thumbtackProvider = inject(ThumbtackProvider);
  private readonly modals = inject(ModalService);
  private readonly util = inject(UtilService);

  private readonly place = pageProperty();
  private readonly property = computed(() => {
    const chosen = this.params.get<{ id: number }>('address');
    return chosen ? this.place.properties.data()?.find(({ id }) => id === chosen.id) : this.place.property();
  });
  protected readonly propertyItems = computed(() => propertyItems(this.place.properties.data() ?? []));
  protected readonly propertyField = controlOf(() => this.property()?.id);

  private readonly categories = query(() => this.prosService.serviceCategories);
  protected readonly serviceType = computed(() => this.params.get<string>('serviceType') ?? 'Cleaning');
  protected readonly serviceTypeItems = computed(() =>
    (this.categories.data() ?? []).map((category) => {
      const name = categoryName(category);
      return { value: name, viewValue: name, icon: category.icon_url ?? undefined };
    }),
  );
  protected readonly serviceTypeField = controlOf(this.serviceType);

  protected readonly pros = query(() => {
    const [zip, category] = [this.property()?.zip, getThumbtackCategory(this.serviceType())];
    return zip && category ? this.thumbtackProvider.getProList(zip, category) : null;
  });
  protected readonly isSearching = computed(() => this.place.properties.pending() || this.pros.pending());

  protected async openNextStepsModal({ thumbtackUrl }: MarketplacePro): Promise<void> {
    const options = { label: 'Next Steps', narrow: 'sheet', width: '420px' } as const;
    const goesOn = await this.modals.open<boolean>(NextStepsModalComponent, options);
    if (goesOn && thumbtackUrl) await this.util.openUrl(thumbtackUrl);
  }
}
