import { Injectable, inject } from '@angular/core';
import { EventsService } from '../events/events-service';
import { UtilService } from '../util/util-service';

/** Local storage that tells the person when the device is full, instead of failing its caller. */
@Injectable({ providedIn: 'root' })
export class WrapperLocalStorageService {
  private readonly events = inject(EventsService);
  private readonly util = inject(UtilService);

  getSingleData(key: string): string | null {
    return localStorage.getItem(key);
  }

  getMultipleData<T>(key: string): T | null {
    const text = localStorage.getItem(key);
    return text === null ? null : (JSON.parse(text) as T);
  }

  setSingleData(key: string, text: string): void {
    try {
      localStorage.setItem(key, text);
    } catch (error) {
      if (!isQuotaExceeded(error)) throw error;
      void this.offerSignOut();
    }
  }

  setMultipleData(key: string, value: unknown): void {
    this.setSingleData(key, JSON.stringify(value));
  }

  private async offerSignOut(): Promise<void> {
    const answer = await this.util.showAlert(
      'Storage Full',
      'Your device storage is full. Please free up some space to continue using the app.',
      false,
      [{ text: 'Logout', role: 'logout' }],
    );
    if (answer === 'logout') this.events.publish('logout');
  }
}

function isQuotaExceeded(error: unknown): boolean {
  return (
    error instanceof DOMException && /^(QuotaExceededError|NS_ERROR_DOM_QUOTA_REACHED)$/.test(error.name)
  );
}
