import { Component, computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { AddIntegrationParams } from '~/integrations/shared/add-integration/add-integration-params';
import { inCategory, isFoundBy, mergeByName } from '~/integrations/shared/catalogue';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { IntegrationSrcType } from '~/integrations/shared/reservation-source';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';
import type { DirectIntegrationParams } from './direct-integration-params';

// Not translated: the name of a category in the catalogue.
const RENTAL_SYSTEMS = 'Property Management';

/** The rental systems to choose from. Parameters: `DirectIntegrationParams`. */
@Component({
  selector: 'app-direct-integration-onboarding',
  imports: [
    CardButtonComponent,
    CardComponent,
    EmptyListComponent,
    ImageComponent,
    LoadErrorComponent,
    SearchInputComponent,
    StepFrameComponent,
    TranslatePipe,
  ],
  template: `
    <app-step-frame step="directIntegration" title="Integrations" titleInPanel="Connect Integration">
      @if (integrations()) {
        <vesk-search-input placeholder="Search" [delay]="300" (valueChange)="search.set($event)" />
        @for (entry of shown(); track entry.id) {
          <vesk-card class="card-button-only subtle-zoom">
            <vesk-card-button (action)="goToAddIntegration(entry)">
              <span class="entry">
                @if (entry.logo_url; as logo) {
                  <vesk-image width="68" loading="lazy" [src]="logo" [label]="entry.name" />
                } @else {
                  <span class="header-inline">{{ entry.name }}</span>
                }
                @if (entry.short_description; as description) {
                  <span class="secondary-body-inline">{{ description | translate }}</span>
                }
              </span>
            </vesk-card-button>
          </vesk-card>
        } @empty {
          <vesk-empty-list />
        }
      } @else {
        <vesk-load-error [query]="types" />
      }
    </app-step-frame>
  `,
  styles: `
    .entry {
      display: grid;
      gap: 8px;
      justify-items: start;
    }
  `,
})
export class DirectIntegrationOnboardingComponent {
  private readonly host = stepHost();
  private readonly reservations = inject(GuestReservationsService);
  private readonly params: DirectIntegrationParams = inject(PageParams).all();

  protected readonly types = query(() => this.reservations.sourceTypes());
  protected readonly search = signal('');
  protected readonly integrations = computed((): IntegrationSrcType[] | undefined => {
    const types = this.types.data();
    if (this.params.road !== 'property')
      return types && mergeByName(types.filter((type) => inCategory(type, RENTAL_SYSTEMS)));
    return types
      ?.filter(({ format }) => format === 'api')
      .map((type) => ({ ...type, formats: [type.format] }));
  });
  protected readonly shown = computed(() =>
    this.integrations()?.filter(({ name }) => isFoundBy(this.search(), name)),
  );

  protected goToAddIntegration(reservationSrcType: IntegrationSrcType): Promise<void> {
    return this.host.open('addDirectIntegration', { reservationSrcType } satisfies AddIntegrationParams);
  }
}
