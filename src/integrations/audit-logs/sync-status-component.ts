import { Component, computed, input } from '@angular/core';
import { titleCase } from '~/core/format/title-case';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { SyncStatus } from '../sync-run';

/** How a sync went, as an icon and a word. */
@Component({
  selector: 'app-sync-status',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <vesk-image [src]="hasFailed() ? 'assets/img/block.svg' : 'assets/img/checkmark.svg'" />
    {{ text() | translate }}
  `,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      align-items: center;
      gap: 6px;
      padding: 3px 10px 3px 8px;
      border-radius: 99px;
      background: var(--vesk-accent-soft);
      color: var(--vesk-accent);
      font-size: 13px;
      font-weight: 600;
    }
    :host(.failed) {
      background: var(--vesk-red-soft);
      color: var(--vesk-red);
    }
    vesk-image {
      margin: 0;
    }
  `,
  host: { '[class.failed]': 'hasFailed()' },
})
export class SyncStatusComponent {
  readonly status = input.required<SyncStatus>();

  protected readonly hasFailed = computed(() => this.status() === 'failure');
  protected readonly text = computed(() => titleCase(this.status()));
}
