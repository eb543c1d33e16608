import { Injectable, signal } from '@angular/core';

/** Covers the whole window with the logo while a visitor's account is being created. */
@Injectable({ providedIn: 'root' })
export class FullScreenLoadingService {
  private readonly shown = signal(false);

  readonly isLoading = this.shown.asReadonly();

  show(): void {
    this.shown.set(true);
  }

  hide(): void {
    this.shown.set(false);
  }
}
