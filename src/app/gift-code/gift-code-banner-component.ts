import { Component, inject } from '@angular/core';
import { GiftCodeService } from '~/core/session/gift-code-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Reminds people of a gift code that waits for the checkout, until they use or dismiss it. */
@Component({
  selector: 'app-gift-code-banner',
  imports: [TranslatePipe],
  template: `
    @if (giftCodes.waiting(); as code) {
      <p>
        {{ 'Gift code "{code}"' | translate: { code: code.toUpperCase() } }}
        <button type="button" [attr.aria-label]="'Remove gift code' | translate" (click)="giftCodes.remove()">
          ×
        </button>
      </p>
    }
  `,
  styleUrl: './gift-code-banner-component.scss',
})
export class GiftCodeBannerComponent {
  protected readonly giftCodes = inject(GiftCodeService);
}
