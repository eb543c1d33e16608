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

/** A longer list starts folded: the form for another source stands below. */
const FEW = 2;

/** The account's present sources of a vendor, above the form for a further source. */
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
