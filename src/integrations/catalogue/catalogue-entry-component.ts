import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { IntegrationSrcType } from '../shared/reservation-source';

/** An entry of the catalogue: logo, name, discount and short description. */
@Component({
  selector: 'app-catalogue-entry',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <span class="line">
      <vesk-image class="logo" width="68" loading="lazy" [src]="entry().logo_url" />
      <span class="texts">
        <span class="name">
          <span class="header-inline">{{ entry().name }}</span>
          @if (entry().discount; as discount) {
            <span class="discount"
              ><vesk-image width="14" src="assets/img/coupon.svg" />{{ discount | translate }}</span
            >
          }
        </span>
        @if (entry().short_description; as description) {
          <span class="secondary-body-inline description">{{ description | translate }}</span>
        }
      </span>
    </span>
  `,
  styleUrl: './catalogue-entry-component.scss',
})
export class CatalogueEntryComponent {
  readonly entry = input.required<IntegrationSrcType>();
}
