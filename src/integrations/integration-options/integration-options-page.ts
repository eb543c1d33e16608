import { Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { CatalogueEntryComponent } from '../catalogue/catalogue-entry-component';
import type { AddIntegrationParams } from '../shared/add-integration/add-integration-params';
import { isFoundBy } from '../shared/catalogue';
import { GuestReservationsService } from '../shared/guest-reservations-service';
import type { IntegrationSrcType } from '../shared/reservation-source';

const PROPERTY_FLOWS = ['add-first-property/rental', 'add-property', 'overview'];

/**
 * Lists rental systems for people who add properties, otherwise calendar feeds. Parameter:
 * `integrationOptionsBackButton`, the page that has opened this one.
 */
@Component({
  selector: 'app-integration-options-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    CatalogueEntryComponent,
    EmptyListComponent,
    LoadErrorComponent,
    PageComponent,
    SearchInputComponent,
  ],
  templateUrl: './integration-options-page.html',
})
export class IntegrationOptionsPage {
  private readonly panel = inject(RightSidePanelService);
  private readonly client = inject(ClientService);
  private readonly reservations = inject(GuestReservationsService);
  // After a vendor's sign-in, no opener is known, so the address decides.
  private readonly isDirect =
    PROPERTY_FLOWS.includes(inject(PageParams).get<string>('integrationOptionsBackButton') ?? '') ||
    inject(Router).url.startsWith('/direct-integration-options');

  private readonly properties = query(() => this.client.properties);
  protected readonly types = query(() => this.reservations.sourceTypes());
  protected readonly search = signal('');
  protected readonly integrationOptions = computed(() =>
    this.types
      .data()
      ?.filter(
        ({ format, name }) =>
          format === (this.isDirect ? 'api' : 'icalendar') && isFoundBy(this.search(), name),
      ),
  );

  protected goToAddIntegration(entry: IntegrationSrcType): Promise<void> {
    return this.panel.navigateTo(this.isDirect ? 'add-direct-integration' : 'add-integration', {
      reservationSrcType: { ...entry, formats: [entry.format] },
      cameFromGoals: this.isDirect && this.properties.data()?.length === 0,
    } satisfies AddIntegrationParams);
  }
}
