import { afterRenderEffect, inject, signal, untracked } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { GuestReservationsService } from '~/integrations/guest-reservations-service';
import type { ConciergeItem } from '~/models/concierge-item';
import { readUpsell, reservationLabel, unknownReservationLabel } from './upsell-request';

/** The labels of the reservations that a page's upsells name. Each is read once, and no row waits for it. */
export class ReservationLabels {
  private readonly reservations = inject(GuestReservationsService);
  private readonly queries = inject(QueryClient);
  private readonly labels = signal<ReadonlyMap<number, string>>(new Map());
  private readonly reads = new Map<number, Promise<void>>();

  /** Create it where `inject()` works. */
  constructor(upsells: () => readonly ConciergeItem[] | undefined) {
    // Starting a page of requests must not hold up the rows.
    afterRenderEffect(() => {
      for (const { reservation: id } of upsells()?.map(readUpsell) ?? []) {
        if (id !== undefined && !this.reads.has(id))
          this.reads.set(
            id,
            untracked(() => this.read(id)),
          );
      }
    });
  }

  /** Reads a signal. */
  of(id: number): string {
    return this.labels().get(id) ?? '…';
  }

  async allRead(): Promise<void> {
    await Promise.all(this.reads.values());
  }

  private async read(id: number): Promise<void> {
    const label = await this.queries
      .fetch(this.reservations.detail(id))
      .then(reservationLabel, () => unknownReservationLabel(id));
    this.labels.update((labels) => new Map(labels).set(id, label));
  }
}
