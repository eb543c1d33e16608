import { Injectable, signal } from '@angular/core';

/** The colours chosen since the application started: all tags of a property show them at once. */
@Injectable({ providedIn: 'root' })
export class TagService {
  private readonly chosen = signal<ReadonlyMap<number, string>>(new Map());

  chosenColor(addressId: number): string | undefined {
    return this.chosen().get(addressId);
  }

  updateColor(addressId: number, color: string): void {
    this.chosen.update((colors) => new Map(colors).set(addressId, color));
  }
}
