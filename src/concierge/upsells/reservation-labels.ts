import { afterRenderEffect, DestroyRef, inject, signal } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { whenIdle } from '~/core/window/when-idle';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { ConciergeItem } from '~/models/concierge-item';
import { readUpsell, reservationLabel, unknownReservationLabel } from './upsell-request';

/** The number of reads at a time. A browser has six connections, and opening an upsell meanwhile needs some. */
const LANES = 3;

/**
 * The labels of the reservations that a page's upsells name. Each is read once, the top row first, and no row waits for
 * its label.
 */
export class ReservationLabels {
  private readonly reservations = inject(GuestReservationsService);
  private readonly queries = inject(QueryClient);
  private readonly lifetime = inject(DestroyRef);
  private readonly labels = signal<ReadonlyMap<number, { text: string; start: string }>>(new Map());
  private readonly asked = new Set<number>();
  /** The last read of each lane. */
  private readonly lanes: Promise<void>[] = [];

  /** Create it where `inject()` works. */
  constructor(upsells: () => readonly ConciergeItem[] | undefined) {
    afterRenderEffect(() => {
      for (const { reservation: id } of upsells()?.map(readUpsell) ?? []) {
        if (id === undefined || this.asked.has(id)) continue;
        const lane = this.asked.add(id).size % LANES;
        this.lanes[lane] = (this.lanes[lane] ?? new Promise<void>((done) => whenIdle(done))).then(() =>
          this.read(id),
        );
      }
    });
  }

  /** A reservation's label. Reads a signal. */
  of(id: number): string {
    return this.labels().get(id)?.text ?? '…';
  }

  /** The check-in as a text to sort by. Reads a signal. */
  startOf(id: number): string {
    return this.labels().get(id)?.start ?? '';
  }

  async allRead(): Promise<void> {
    await Promise.all(this.lanes);
  }

  private async read(id: number): Promise<void> {
    if (this.lifetime.destroyed) return;
    const label = await this.queries.fetch(this.reservations.detail(id)).then(
      (stay) => ({ text: reservationLabel(stay), start: stay.check_in_date + (stay.check_in_time ?? '') }),
      () => ({ text: unknownReservationLabel(id), start: '' }),
    );
    this.labels.update((labels) => new Map(labels).set(id, label));
  }
}
