import { Injectable, inject } from '@angular/core';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { CardService } from '~/payments/shared/card-service';

const KEY = 'autopilot-demo-state';

export interface AutopilotCardState {
  cardAdded: true;
  cardBrand: string;
  cardLast4: string;
}

/** Notes the card that was saved in an unfinished "Enable Autopilot", so that nobody enters it twice. */
@Injectable({ providedIn: 'root' })
export class SavedCardNote {
  private readonly storage = inject(VeskStorage);
  private readonly cards = inject(CardService);

  /** Null if no card is noted, or if the account has none on file any more. */
  async read(): Promise<AutopilotCardState | null> {
    const note = await this.storage.retrieve<AutopilotCardState>(KEY);
    return note?.cardAdded && (await this.cards.hasValidCard()) ? note : null;
  }

  /** Never rejects: the card is saved, even without this note. */
  async write(note: AutopilotCardState): Promise<void> {
    await this.storage.save(KEY, note).catch(() => undefined);
  }

  async drop(): Promise<void> {
    await this.storage.delete(KEY).catch(() => undefined);
  }
}
