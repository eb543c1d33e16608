import { Component, input } from '@angular/core';
import type { Address } from '~/models/address';
import { placeLine } from '~/properties/shared/property-lines';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** A property, with a mark if it has a lock location. The component's content follows as further lines. */
@Component({
  selector: 'app-lock-property',
  imports: [ImageComponent],
  template: `
    @let place = property();
    <span class="line">
      <vesk-image
        width="18"
        [isActive]="isLinked()"
        [src]="isLinked() ? 'assets/img/checkmark.svg' : 'assets/img/block.svg'"
      />
      <span class="texts secondary-body-inline">
        <span class="header-inline">{{ place.address_name || place.address1 }}</span>
        @if (place.address2 && !place.address_name) {
          <span>{{ place.address2 }}</span>
        }
        <span>{{ placeLine(place) }}</span>
        <ng-content />
      </span>
    </span>
  `,
  styleUrl: '../../styles/_icon-lines.scss',
})
export class LockPropertyComponent {
  readonly property = input.required<Address>();
  readonly isLinked = input.required<boolean>();

  protected readonly placeLine = placeLine;
}
