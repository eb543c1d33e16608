import { Component, computed, inject, input, model } from '@angular/core';
import { DateTime } from 'luxon';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { nameLine } from '~/properties/shared/property-lines';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { GuestReservationSource } from '../shared/reservation-source';
import { type MappingRow, sampleValue } from './mapping-rows';

/** How a stay of this source looks with these mappings. */
@Component({
  selector: 'app-sample-reservation',
  imports: [CardComponent, ImageComponent, TextComponent, TranslatePipe],
  templateUrl: './sample-reservation-component.html',
  styleUrl: './sample-reservation-component.scss',
})
export class SampleReservationComponent {
  protected readonly navCtrl = inject(CustomNavController);

  readonly source = input.required<GuestReservationSource>();
  readonly rows = input.required<readonly MappingRow[]>();
  readonly hoveredFieldName = model<string | null>(null);

  protected readonly checkIn = DateTime.now().minus({ days: 2 }).toFormat('M/dd/yy');
  protected readonly checkOut = DateTime.now().plus({ days: 2 }).toFormat('M/dd/yy');
  protected readonly time = formatDateTime('10:00', 'h:mma');
  protected readonly sampleValue = sampleValue;
  protected readonly addressName = computed(() => {
    const { address } = this.source();
    return address ? nameLine(address) : '';
  });
}
