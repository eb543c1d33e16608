import { Component, computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ActiveIntegrationsComponent } from '../active/active-integrations-component';
import { getIntegrationOptionItems } from '../add-integration/ways-to-connect';
import { ConnectionActions } from '../connections/connection-actions';
import {
  type ActiveIntegration,
  channelLook,
  showPendingOrIssueAlert,
  sourceName,
} from '../connections/connection-rules';
import { Connections } from '../connections/connections';
import { KINDS } from '../connections/kinds';
import { PendingSourceComponent } from '../connections/pending-source-component';
import type { AddIntegrationParams } from '../shared/add-integration/add-integration-params';
import {
  ALL_INTEGRATIONS,
  categoriesOf,
  getAllIntegrations,
  inCategory,
  isFoundBy,
} from '../shared/catalogue';
import { GuestReservationsService } from '../shared/guest-reservations-service';
import type { IntegrationSrcType } from '../shared/reservation-source';
import { CatalogueEntryComponent } from './catalogue-entry-component';

/** Lists the account's connections, and the catalogue of further ones. */
@Component({
  selector: 'app-integrations-page',
  imports: [
    ActiveIntegrationsComponent,
    CardButtonComponent,
    CardComponent,
    CatalogueEntryComponent,
    CheckboxComponent,
    EmptyListComponent,
    ImageComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    PendingSourceComponent,
    PillButtonComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './integrations-page.html',
  styleUrl: './integrations-page.scss',
})
export class IntegrationsPage {
  protected readonly viewer = inject(Viewer);
  private readonly panel = inject(RightSidePanelService);
  private readonly reservations = inject(GuestReservationsService);
  protected readonly actions = inject(ConnectionActions);
  private readonly params = inject(PageParams);
  protected readonly backPage = this.params.get<string>('backPage') ?? 'more';

  private readonly connections = new Connections();
  private readonly types = query(() => this.reservations.sourceTypes());
  protected readonly load = together(this.types, ...this.connections.reads);
  protected readonly isLoaded = computed(() => this.connections.isLoaded() && !!this.types.data());

  protected readonly active = computed(() =>
    this.connections.list((source) => !showPendingOrIssueAlert(source)),
  );
  protected readonly summary = computed(() => this.active().map((entry) => this.summaryOf(entry)));
  protected readonly pending = computed(() => this.connections.sources.all().filter(showPendingOrIssueAlert));

  private readonly catalogue = computed(() => getAllIntegrations(this.types.data() ?? []));
  protected readonly categories = computed(() => categoriesOf(this.catalogue().others));
  // The page's parameters keep the category: on a phone, people leave the page to open an integration.
  protected readonly category = computed(() => this.params.get<string>('category') ?? ALL_INTEGRATIONS);
  /** A search covers all categories, and ends when a category is chosen. */
  private readonly search = computed(() => this.params.get<string>('search'));
  /** The text in the search box. It stays when a category is chosen, although this ends the search. */
  protected readonly searchText = signal(this.search() ?? '');
  protected readonly showDiscounts = signal(false);
  protected readonly sections = computed(() => {
    const search = this.search();
    const isShown = (entry: IntegrationSrcType) =>
      (search === undefined ? inCategory(entry, this.category()) : isFoundBy(search, entry.name)) &&
      (!this.showDiscounts() || !!entry.discount) &&
      getIntegrationOptionItems(entry, this.viewer.isAdmin()).length > 0;
    const { featured, others } = this.catalogue();
    return [
      { header: 'Featured', entries: featured.filter(isShown), isFeatured: true },
      { header: ALL_INTEGRATIONS, entries: others.filter(isShown), isFeatured: false },
    ];
  });

  protected changeSelectedIntegrationType(category: string): void {
    this.params.set({ category, search: undefined });
  }

  protected updateSearch(search: string): void {
    this.searchText.set(search);
    this.params.set({ search });
  }

  protected goToAddIntegration(entry: IntegrationSrcType): Promise<void> {
    return entry.name === 'Webhook'
      ? this.panel.navigateTo('add-account-notification', { selectedChannel: 'webhook' })
      : this.panel.navigateTo('add-integration', {
          reservationSrcType: entry,
          cameFromGoals: this.params.get('cameFromGoals'),
        } satisfies AddIntegrationParams);
  }

  protected goToActiveIntegrations(): Promise<void> {
    return this.panel.navigateTo('active-integrations');
  }

  protected goToContactConcierge(): Promise<void> {
    return this.panel.navigateTo('contact-concierge', {
      title: 'Integrations Help',
      type: 'support.integration',
    });
  }

  private summaryOf({ format, integration }: ActiveIntegration): {
    icon?: string;
    name: string;
    detail: string;
  } {
    if (format === 'notification') return { ...channelLook(integration), detail: integration.webhook_url };
    if (format === 'lock') {
      const count = this.connections.deviceCount();
      return {
        icon: 'assets/img/integration-images/remote-lock.png',
        // Not translated: a name.
        name: 'RemoteLock',
        detail: translate(count === 1 ? '1 device integrated' : '{count} devices integrated', { count }),
      };
    }
    const type = integration.guest_reservation_source_type;
    const kind = KINDS[type.format];
    // Does not count a feed's property, which is in the name already.
    const count = integration.address ? 0 : integration.addresses.length;
    const synced = count === 1 ? translate('1 address') : translate('{count} addresses', { count });
    return {
      icon: kind?.icon,
      name: sourceName(integration),
      detail: translate(kind?.header ?? '') + (count ? ` (${synced})` : ''),
    };
  }
}
