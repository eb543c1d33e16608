import { Component, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

const KEY = 'appliedGiftCode';

/** Tells that a gift code waits for the checkout, until it is used or dismissed. */
@Component({
  selector: 'app-gift-code-banner',
  imports: [TranslatePipe],
  template: `
    @if (code(); as code) {
      <p>
        "{{ code.toUpperCase() }}" {{ 'code applied' | translate }}
        <button type="button" [attr.aria-label]="'Remove gift code' | translate" (click)="dismiss()">
          ×
        </button>
      </p>
    }
  `,
  styleUrl: './gift-code-banner-component.scss',
})
export class GiftCodeBannerComponent {
  protected readonly code = signal(storedCode());

  protected dismiss(): void {
    localStorage.removeItem(KEY);
    this.code.set(undefined);
  }
}

function storedCode(): string | undefined {
  try {
    return (JSON.parse(localStorage.getItem(KEY) ?? 'null') as { code?: string } | null)?.code;
  } catch {
    return undefined;
  }
}
