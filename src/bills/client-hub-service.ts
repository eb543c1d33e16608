import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { SharedJob } from '~/models/shared-job';

/** What opens by a link, for people who are not signed in. */
@Injectable({ providedIn: 'root' })
export class ClientHubService {
  private readonly http = inject(HttpClientService);

  getSharedLink(uuid: string): Promise<{ shared_link_data: SharedJob }> {
    return this.http.get(
      api`api/v1/vesk-website/shared-links/${uuid}?active_only=false&includes=job_durations,tips,rooms_with_completed_todos,job_medias,activity_timelines`,
    );
  }
}
