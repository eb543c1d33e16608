import { Component, computed, inject, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { Pro } from '~/models/pro';
import { ComingJobs } from '~/schedule/shared/coming-jobs';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { leaveWithoutPro } from '../leave-without-pro';
import { placesOf, propertyName, type ProPlace } from '../shared/pro-places';
import { ProsService } from '../shared/pros-service';
import { AddPropertiesComponent } from './add-properties-component';
import { searchGroups, type ServiceGroup, serviceGroups } from './service-groups';

/** Shows which work a pro does at which property, and changes it. Parameter: `proId`. */
@Component({
  selector: 'app-pro-properties-page',
  imports: [
    AddPropertiesComponent,
    AlertComponent,
    EmptyListComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    SearchInputComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './pro-properties-page.html',
  styleUrl: './pro-properties-page.scss',
})
export class ProPropertiesPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly pros = inject(ProsService);
  private readonly confirmService = inject(ConfirmService);
  private readonly comingJobs = inject(ComingJobs);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);

  private readonly all = query(() => this.pros.all);
  private readonly properties = query(() => this.client.properties);
  private readonly categories = query(() => this.pros.serviceCategories);
  protected readonly reads = together(this.all, this.properties, this.categories);

  protected readonly pro = computed(() =>
    this.all.data()?.find(({ id }) => id === Number(this.params.get('proId'))),
  );
  protected readonly search = signal(this.params.get<string>('search') ?? '');
  /** The category whose add form is open. */
  protected readonly addingTo = signal<number | null>(null);

  private readonly groups = computed(() => {
    const [properties, categories] = [this.properties.data(), this.categories.data()];
    return (
      properties && categories && serviceGroups(placesOf(this.pro(), properties, categories), categories)
    );
  });
  protected readonly shownGroups = computed(() => {
    const groups = this.groups();
    return groups && searchGroups(groups, this.search());
  });
  protected readonly missing = computed(() => {
    const places = this.pro()?.address_homekeeper_priorities ?? [];
    const served = new Set(
      places.filter((place) => place.service_type_id === this.addingTo()).map((place) => place.address_id),
    );
    return (this.properties.data() ?? []).filter(({ id }) => !served.has(id));
  });

  protected readonly nameOf = propertyName;

  constructor() {
    leaveWithoutPro(this.all, this.pro);
  }

  protected toggleAddPropertiesForService({ name }: Pro, group: ServiceGroup): void {
    this.addingTo.update((open) => (open === group.categoryId ? null : group.categoryId));
    if (this.addingTo() === null || this.missing().length) return;
    this.addingTo.set(null);
    const service = group.name.toLowerCase();
    this.util.showError(
      translate('{name} is already assigned to all properties for {service}', { name, service }),
    );
  }

  protected goToProperty({ property, categoryId }: ProPlace): void {
    this.params.set({ search: this.search() });
    void this.panel.navigateTo('job-request-workflows', { addressId: property.id, categoryId });
  }

  protected async removeProFromCategory(
    pro: Pro,
    group: ServiceGroup,
    { property, categoryId }: ProPlace,
  ): Promise<void> {
    const values = { name: pro.name, service: group.name, property: propertyName(property) };
    const question = translate(
      'Are you sure you want to remove {name} from {service} at {property}?',
      values,
    );
    const isRemoved = await this.confirmService.confirm({
      title: 'Remove Pro?',
      body: this.comingJobs.keptBy(pro, [property.id]).then((kept) => `${question} ${kept}`.trim()),
      confirmText: 'Remove Pro',
      isDestructive: true,
      confirmAction: () =>
        this.pros.removeProFromAddressList(property.id, {
          service_type_id: categoryId,
          homekeeper_ids: [pro.id],
        }),
    });
    if (isRemoved) this.util.showSuccess(translate('{name} removed from {service} at {property}', values));
  }
}
