import { signal } from '@angular/core';

/** The values that the screen shows while they are being saved. Afterwards it shows the stored ones again. */
export class PendingValues<T> {
  private readonly pending = signal<readonly { id: number; value: T }[]>([]);

  get(id: number): T | undefined {
    return this.pending().findLast((entry) => entry.id === id)?.value;
  }

  async show(id: number, value: T, saving: Promise<unknown>): Promise<void> {
    const entry = { id, value };
    this.pending.update((entries) => [...entries, entry]);
    try {
      await saving;
    } finally {
      this.pending.update((entries) => entries.filter((other) => other !== entry));
    }
  }
}
