import { Injectable, inject } from '@angular/core';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { CardService } from '~/payments/shared/card-service';

const KEY = 'autopilot-demo-state';

export interface AutopilotCardState {
  cardAdded: true;
  cardBrand: string;
  cardLast4: string;
}

/** Remembers the card of an "Enable Autopilot" that has not come to its end, so that nobody enters it twice. */
@Injectable({ providedIn: 'root' })
export class SavedCardNote {
  private readonly storage = inject(VeskStorage);
  private readonly cards = inject(CardService);

  /** None once the card has been deleted. */
  async read(): Promise<AutopilotCardState | null> {
    const note = await this.storage.retrieve<AutopilotCardState>(KEY);
    return note?.cardAdded && (await this.cards.hasValidCard()) ? note : null;
  }

  /** The card is saved, whatever becomes of the note. */
  async write(note: AutopilotCardState): Promise<void> {
    await this.storage.save(KEY, note).catch(() => undefined);
  }

  async drop(): Promise<void> {
    await this.storage.delete(KEY).catch(() => undefined);
  }
}
