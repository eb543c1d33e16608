import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { ConciergeItem } from '~/models/concierge-item';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { DisputeIconPipe } from '~/ui-kit/layout/pipes/dispute-icon-pipe';
import { ticketOf } from '../shared/tickets';
import { isDispute, localMoment, statusLabel } from './item-words';

/** An item in a list. A dispute opens its own page, any other item emits `chosen`. */
@Component({
  selector: 'app-concierge-item-row',
  imports: [CardButtonComponent, CardComponent, DisputeIconPipe, ImageComponent, TranslatePipe],
  template: `
    <vesk-card class="card-button-only subtle-zoom">
      <vesk-card-button (action)="open()">
        <span class="row">
          <vesk-image class="no-margin" width="22" [src]="(item().type | disputeIcon) ?? icon()" />
          <span class="words">
            <span class="subject body-inline">{{ ticket()?.subject ?? item().header_text }}</span>
            @if (standing(); as standing) {
              <span class="small-helper-inline">{{ '{status} (updated {time})' | translate: standing }}</span>
            }
          </span>
        </span>
      </vesk-card-button>
    </vesk-card>
  `,
  styles: `
    .row {
      display: grid;
      grid-template-columns: auto minmax(0, 1fr);
      align-items: center;
      gap: 12px;
    }
    .words {
      display: grid;
      gap: 2px;
      overflow-wrap: anywhere;
    }
    .subject {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 3;
    }
  `,
})
export class ItemRowComponent {
  private readonly panel = inject(RightSidePanelService);

  readonly item = input.required<ConciergeItem>();
  readonly place = input<'hub' | 'list'>('list');
  readonly chosen = output();

  protected readonly ticket = computed(() => (isDispute(this.item()) ? undefined : ticketOf(this.item())));
  protected readonly icon = computed(() => {
    if (this.place() === 'list') return 'assets/img/support-request.svg';
    return this.ticket()?.status === 'closed' ? 'assets/img/done.svg' : 'assets/img/pending.svg';
  });
  protected readonly standing = computed(() => {
    const ticket = this.ticket();
    if (!ticket) return null;
    const label = statusLabel(ticket.status);
    return {
      status: translate(this.place() === 'hub' ? label.replaceAll('vesk', 'VESK') : label),
      time: localMoment(ticket.last_update_at),
    };
  });

  protected open(): void {
    if (isDispute(this.item())) void this.panel.navigateTo(`dispute-resolution/${this.item().id}`);
    else this.chosen.emit();
  }
}
