import { Injectable, inject } from '@angular/core';
import { EventsService } from '../events/events-service';
import { UtilService } from '../util/util-service';

/** Local storage that tells the person if the device is full, instead of failing its caller. */
@Injectable({ providedIn: 'root' })
export class WrapperLocalStorageService {
  private readonly events = inject(EventsService);
  private readonly util = inject(UtilService);
  private isOffering = false;

  getSingleData(key: string): string | null {
    return localStorage.getItem(key);
  }

  getMultipleData<T>(key: string): T | null {
    const text = localStorage.getItem(key);
    return text === null ? null : (JSON.parse(text) as T);
  }

  setSingleData(key: string, text: string): void {
    this.attempt(() => localStorage.setItem(key, text));
  }

  setMultipleData(key: string, value: unknown): void {
    this.setSingleData(key, JSON.stringify(value));
  }

  /** Runs several writes at once. If the device is full, the remaining ones are dropped. */
  attempt(write: () => void): void {
    try {
      write();
    } catch (error) {
      if (!isQuotaExceeded(error)) throw error;
      if (!this.isOffering) void this.offerSignOut();
    }
  }

  private async offerSignOut(): Promise<void> {
    this.isOffering = true;
    const answer = await this.util.showAlert(
      'Storage Full',
      'Your device storage is full. Please free up some space to continue using the app.',
      false,
      [{ text: 'Logout', role: 'logout' }],
    );
    this.isOffering = false;
    if (answer === 'logout') this.events.publish('logout');
  }
}

function isQuotaExceeded(error: unknown): boolean {
  return (
    error instanceof DOMException && /^(QuotaExceededError|NS_ERROR_DOM_QUOTA_REACHED)$/.test(error.name)
  );
}
