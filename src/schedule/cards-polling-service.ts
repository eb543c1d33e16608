import { inject, Injectable } from '@angular/core';
import { LoggerService } from '~/core/events/logger-service';
import { Viewer } from '~/core/session/viewer';
import type { JobCard } from '~/models/job-card';
import { CleaningService } from './cleaning-service';

const EVERY = 60_000;

/** Reads the cards of the current property every minute. */
@Injectable({ providedIn: 'root' })
export class CardsPollingService {
  private readonly cleaning = inject(CleaningService);
  private readonly viewer = inject(Viewer);
  private readonly logger = inject(LoggerService);

  /** Starts the polling. `clearInterval` ends it. */
  setIntervalCards(): ReturnType<typeof setInterval> {
    return setInterval(() => void this.getCards(), EVERY);
  }

  /** Never rejects. */
  async getCards(): Promise<JobCard[] | undefined> {
    const addressId = this.viewer.propertyId();
    try {
      return addressId ? await this.cleaning.getCards(addressId) : undefined;
    } catch (error) {
      this.logger.error(error);
      return undefined;
    }
  }
}
