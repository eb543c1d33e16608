import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { SharedLinkService } from '~/messages/shared/links/shared-link-service';
import type { ClientHub } from '~/models/client-hub';
import type { SharedJob } from '~/models/shared-job';

/** Reads what links open for people who are not signed in. */
@Injectable({ providedIn: 'root' })
export class ClientHubService {
  private readonly http = inject(HttpClientService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly sharedLinks = inject(SharedLinkService);

  getClientHub(uuid: string): QuerySource<ClientHub> {
    return {
      key: ['client-hubs', uuid],
      fetch: () => this.http.get(api`api/v1/vesk-website/client-hubs/${uuid}`),
    };
  }

  /** Replaces a page whose record could not be read. */
  async goToErrorPage(): Promise<void> {
    await this.navCtrl.navigateRoot('success-no-auth', {
      icon: 'alert-circle-outline',
      header: 'Client Hub Not Avaliable',
      body: 'Please contact your Pro or VESK Concierge with questions.',
      buttonText: 'Ok',
      buttonRoute: 'overview',
    });
  }

  getSharedLink(uuid: string): Promise<{ shared_link_data: SharedJob }> {
    return this.sharedLinks.getSharedLink<SharedJob>(uuid, {
      active_only: false,
      includes: ['job_durations', 'tips', 'rooms_with_completed_todos', 'job_medias', 'activity_timelines'],
    });
  }
}
