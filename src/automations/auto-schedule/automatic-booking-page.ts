import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { helpArticle } from '~/core/environment/help-article';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { Address } from '~/models/address';
import { searchProperties } from '~/properties/shared/property-names';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import type { AutomaticBookingParams } from '../shared/automatic-booking-form-component';
import { CardPlaceholdersComponent } from '../shared/card-placeholders-component';

/** All properties, and what auto-schedule books there. Parameter: `cameFromIntegrations`, which it passes on. */
@Component({
  selector: 'app-automatic-booking-page',
  imports: [
    PageComponent,
    ServiceTitlePipe,
    AlertComponent,
    CardButtonComponent,
    CardComponent,
    CardPlaceholdersComponent,
    EmptyListComponent,
    ImageComponent,
    LoadErrorComponent,
    ParseDateTimePipe,
    SearchInputComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './automatic-booking-page.html',
  styleUrl: './automatic-booking-page.scss',
})
export class AutomaticBookingPage {
  private readonly client = inject(ClientService);
  private readonly reservations = inject(GuestReservationsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  protected readonly util = inject(UtilService);

  private readonly properties = query(() => this.client.properties);
  private readonly sources = query(() => this.reservations.sources());
  protected readonly reads = together(this.properties, this.sources);
  protected readonly loaded = computed(() => !!this.properties.data() && !!this.sources.data());

  protected readonly hasSyncPending = computed(() =>
    this.sources
      .data()
      ?.some(
        (source) =>
          source.guest_reservation_fetch_status === 'pending' &&
          source.guest_reservation_source_type.format !== 'concierge_integration',
      ),
  );
  protected readonly search = computed(() => this.params.get<string>('search') ?? '');
  protected readonly found = computed(() => searchProperties(this.properties.data() ?? [], this.search()));
  protected readonly rows = rowsInSight(this.found, { wide: 80, narrow: 90 });
  protected readonly article = helpArticle('integrations');

  protected updateSearch(search: string): void {
    this.params.set({ search });
  }

  protected goToAutomaticBookingAddress({ id }: Address): Promise<void> {
    const { cameFromIntegrations } = this.params.all() as AutomaticBookingParams;
    return this.panel.navigateTo(`automatic-booking-property/${id}`, { cameFromIntegrations });
  }
}
