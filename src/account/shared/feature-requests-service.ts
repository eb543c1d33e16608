import { Injectable, inject } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { ClientService } from './client-service';

// Not translated: the back end's own words.
const ALREADY_VOTED = 'You have already voted on this feature!';

/** Asks for features that the product doesn't have yet. */
@Injectable({ providedIn: 'root' })
export class FeatureRequestsService {
  private readonly client = inject(ClientService);

  /** Asking for the same feature again does not fail. */
  async request(wish: { key: string | null; note: string }): Promise<'requested' | 'already requested'> {
    try {
      await this.client.requestUpcomingFeature(wish);
      return 'requested';
    } catch (error) {
      if (errorMessage(error) === ALREADY_VOTED) return 'already requested';
      throw error;
    }
  }
}
