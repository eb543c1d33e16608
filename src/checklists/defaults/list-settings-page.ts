import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { BookJobService } from '~/booking/shared/book-job-service';
import { CONCIERGE_TASK } from '~/concierge/shared/tickets';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import { together } from '~/core/data/together';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { buildAddressName, parseAddressList } from '~/properties/shared/property-names';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { defaultKeys, holderOf, onlyWorkOf, withWork } from '../default-keys';
import { getAllToDoListItems, NO_LIST } from '../shared/list-choices';
import { ToDosProvider } from '../shared/to-dos-provider';
import { serviceChoices, serviceName } from './service-choices';

/** A default on the page. */
interface Level {
  key: string;
  header: string;
  image: string;
  label: string;
}

/** The list chosen for a default, and the property shown then. */
interface Choice {
  listId: number;
  addressId: number | undefined;
}

/** The four defaults that can apply to a job of one service at one property, the strongest first. */
@Component({
  selector: 'app-list-settings-page',
  imports: [
    CardComponent,
    FormsModule,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    PlaceholderCardsComponent,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './list-settings-page.html',
  styleUrl: './list-settings-page.scss',
})
export class ListSettingsPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly bookJob = inject(BookJobService);
  private readonly queries = inject(QueryClient);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  protected readonly viewer = inject(Viewer);

  private readonly properties = query(() => this.client.properties);
  private readonly services = query(() => this.bookJob.allRequiredTeamServices);
  private readonly lists = query(() => this.toDos.allLists);
  protected readonly reads = together(this.properties, this.services, this.lists);
  protected readonly isLoaded = computed(
    () => !!this.properties.data() && !!this.services.data() && !!this.lists.data(),
  );

  protected readonly propertyChoices = computed(() => parseAddressList(this.properties.data() ?? []));
  protected readonly serviceItems = computed(() => serviceChoices(this.services.data() ?? []));
  protected readonly listItems = computed(() => getAllToDoListItems(this.lists.data() ?? [], 'No Default'));

  protected readonly property = computed(() => {
    const properties = this.properties.data();
    return properties?.find(({ id }) => id === this.viewer.propertyId()) ?? properties?.[0];
  });
  protected readonly serviceKey = signal<string | null>(null);
  protected readonly service = computed(() => {
    const services = this.services.data();
    return services?.find(({ key }) => key === this.serviceKey()) ?? services?.[0];
  });

  protected readonly levels = computed((): Level[] => {
    const [property, service] = [this.property(), this.service()];
    const name = service ? serviceName(service) : '';
    const levels = [
      property &&
        service && {
          key: defaultKeys.propertyService(property.id, service.key),
          header: 'Property Service Default',
          image: service.service_type.icon_url,
          label: translate('Default checklist for {name}', { name }),
        },
      service && {
        key: defaultKeys.accountService(service.key),
        header: 'Account Service Default',
        image: service.service_type.icon_url,
        label: translate('Default list for {name}', { name }),
      },
      property && {
        key: defaultKeys.property(property.id),
        header: 'Property Default',
        image: 'assets/img/home.svg',
        label: translate('Default checklist for {name}', { name: buildAddressName(property) }),
      },
      {
        key: defaultKeys.account,
        header: 'Account Default',
        image: 'assets/img/account.svg',
        label: 'Default list',
      },
    ];
    return levels.filter((level) => level !== undefined);
  });

  /** The choices that are not saved yet, by the default's key. */
  private readonly unsaved = signal<ReadonlyMap<string, Choice>>(new Map());
  private readonly saves = new SaveQueue(
    (choice: Choice, key) => this.send(String(key), choice),
    0,
    (key) => this.forget(String(key)),
  );

  /** The list shown as chosen. Null if the back end has set the default, so that a person can still choose it. */
  protected chosenFor(key: string): number | null {
    const unsaved = this.unsaved().get(key);
    if (unsaved) return unsaved.listId;
    const holder = holderOf(this.lists.data() ?? [], key);
    return onlyWorkOf(holder, key) ? null : (holder?.id ?? NO_LIST);
  }

  protected unchosenFor(key: string): string {
    const holder = holderOf(this.lists.data() ?? [], key);
    return withWork(holder?.title ?? '', onlyWorkOf(holder, key));
  }

  protected choose(key: string, listId: number): void {
    const choice: Choice = { listId, addressId: this.property()?.id };
    this.unsaved.update((unsaved) => new Map(unsaved).set(key, choice));
    this.saves.push(choice, key);
  }

  protected changeProperty(addressId: number): void {
    const property = this.properties.data()?.find(({ id }) => id === addressId);
    if (property) this.addresses.setCurrentAddress(property);
  }

  protected contactConcierge(): Promise<void> {
    return this.panel.navigateTo('contact-concierge', {
      title: 'Concierge Action',
      type: CONCIERGE_TASK,
      isAddingToDoList: true,
    });
  }

  private async send(key: string, choice: Choice): Promise<void> {
    await this.save(key, choice);
    if (this.unsaved().get(key) === choice) this.forget(key);
  }

  private forget(key: string): void {
    this.unsaved.update((unsaved) => new Map([...unsaved].filter(([other]) => other !== key)));
  }

  private async save(key: string, { listId, addressId }: Choice): Promise<void> {
    const value = listId !== NO_LIST;
    const target = value ? listId : holderOf(await this.queries.fetch(this.toDos.allLists), key)?.id;
    if (!target) return;
    await this.toDos.saveDefaultList(target, { key, value }, addressId);
    this.util.showSuccess('Successfully updated checklist settings');
  }
}
