import { Injectable, inject } from '@angular/core';
import { SharedLinkService } from '~/messages/links/shared-link-service';
import type { SharedJob } from '~/models/shared-job';

/** What opens by a link, for people who are not signed in. */
@Injectable({ providedIn: 'root' })
export class ClientHubService {
  private readonly sharedLinks = inject(SharedLinkService);

  getSharedLink(uuid: string): Promise<{ shared_link_data: SharedJob }> {
    return this.sharedLinks.getSharedLink<SharedJob>(uuid, {
      active_only: false,
      includes: ['job_durations', 'tips', 'rooms_with_completed_todos', 'job_medias', 'activity_timelines'],
    });
  }
}
