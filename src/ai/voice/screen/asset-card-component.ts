import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { type AssetCard, AssetProposals } from '../tools/asset-proposals';

/** An asset that the model proposes, in a corner of the chat. */
@Component({
  selector: 'app-asset-card',
  imports: [ButtonComponent, ImageComponent, TranslatePipe],
  template: `
    @if (card().iconUrl; as icon) {
      <vesk-image class="no-margin" width="28" [src]="icon" />
    }
    <strong>{{ card().categoryName }}</strong>
    <span>{{ card().addressName }}</span>
    <vesk-button class="primary full-width" type="button" text="Add" [action]="add" />
    <div>
      <button type="button" (click)="assets.rejectAddAsset(card())">{{ 'Wrong' | translate }}</button>
      <button type="button" (click)="assets.removeAssetCard(card())">{{ 'Skip' | translate }}</button>
    </div>
  `,
  styleUrl: './asset-card-component.scss',
  host: {
    role: 'group',
    '[attr.aria-label]': 'card().categoryName',
    '[class.right]': 'card().corner % 2 === 1',
    '[class.bottom]': 'card().corner >= 2',
  },
})
export class AssetCardComponent {
  protected readonly assets = inject(AssetProposals);

  readonly card = input.required<AssetCard>();

  protected readonly add = () => this.assets.confirmAddAsset(this.card());
}
