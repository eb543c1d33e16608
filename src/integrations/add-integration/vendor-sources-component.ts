import { Component, computed, inject, input } from '@angular/core';
import { isolate } from '~/core/format/isolate';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { propertyTitle } from '~/properties/shared/property-names';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { showPendingOrIssueAlert } from '../connections/connection-rules';
import { KINDS } from '../connections/kinds';
import { PendingSourceComponent } from '../connections/pending-source-component';
import type { GuestReservationSource } from '../shared/reservation-source';

/** More of them start folded: the form that adds another stands below. */
const FEW = 2;

/** What the account has of one vendor already, above the form that adds another. */
@Component({
  selector: 'app-vendor-sources',
  imports: [CardComponent, ImageComponent, ParseDateTimePipe, PendingSourceComponent, TranslatePipe],
  templateUrl: './vendor-sources-component.html',
  styleUrl: './vendor-sources-component.scss',
})
export class VendorSourcesComponent {
  protected readonly util = inject(UtilService);

  readonly name = input.required<string>();
  readonly sources = input.required<readonly GuestReservationSource[]>();
  readonly isUpdatingIntegration = input(false);

  protected readonly few = FEW;
  protected readonly kinds = KINDS;
  protected readonly propertyTitle = propertyTitle;
  protected readonly active = computed(() =>
    this.sources().filter((source) => !showPendingOrIssueAlert(source)),
  );
  protected readonly pending = computed(() => this.sources().filter(showPendingOrIssueAlert));

  protected syncedAddresses({ addresses }: GuestReservationSource): string {
    return addresses.map(propertyTitle).map(isolate).join(', ');
  }
}
