import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { GuestReservationSource } from '../shared/reservation-source';
import { sourceName, SYNC_ISSUE } from './connection-rules';
import { KINDS } from './kinds';

/** The content of a card for a source that waits for its first sync or for new details. */
@Component({
  selector: 'app-pending-source',
  imports: [ImageComponent, TranslatePipe],
  template: `
    @let type = source().guest_reservation_source_type;
    <span class="line">
      @if (source().state === 'paused') {
        <vesk-image width="20" src="assets/img/action-needed.svg" />
      } @else {
        <span class="spinner"></span>
      }
      <span class="texts">
        <span>
          <span class="header-inline">{{ sourceName(source()) }}</span>&ngsp;
          <span class="secondary-body-inline">{{ kinds[type.format]?.header | translate }}</span>
        </span>
        <span class="secondary-body-inline">{{ status() | translate }}</span>
      </span>
    </span>
  `,
  styleUrl: './pending-source-component.scss',
})
export class PendingSourceComponent {
  readonly source = input.required<GuestReservationSource>();

  protected readonly kinds = KINDS;
  protected readonly sourceName = sourceName;
  protected readonly status = computed(() => {
    const { state, addresses } = this.source();
    if (state === 'paused') return SYNC_ISSUE;
    return addresses.length ? 'Syncing guest reservations..' : 'Sync Pending..';
  });
}
