import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { isLockIntegration } from '../remote-access';
import { IntegrationsService } from '../shared/integrations-service';
import type { GuestReservationSource } from '../shared/reservation-source';
import { WebhooksService } from '../shared/webhooks/webhooks-service';
import { type ActiveIntegration, getInUseDevices } from './connection-rules';
import { Sources } from './sources';

/** The account's connections: sources, the lock and notification channels. Create it where `inject()` works. */
export class Connections {
  private readonly integrations = inject(IntegrationsService);
  private readonly webhooks = inject(WebhooksService);
  private readonly tools = query(() => this.integrations.integrations);
  private readonly locations = query(() => this.integrations.remoteAccessAddresses);
  private readonly channels = query(() => this.webhooks.webhooks);

  readonly sources = new Sources();
  /** The queries to wait for, with `together`. */
  readonly reads = [this.tools, this.locations, this.channels, ...this.sources.reads];
  readonly isLoaded = computed(
    () => this.sources.isLoaded() && !!(this.tools.data() && this.locations.data() && this.channels.data()),
  );
  readonly deviceCount = computed(() => (this.locations.data() ?? []).flatMap(getInUseDevices).length);

  /** The sources that pass `isListed`, then the lock and the channels. */
  list(isListed: (source: GuestReservationSource) => boolean): ActiveIntegration[] {
    return [
      ...this.sources
        .all()
        .filter(isListed)
        .map((integration) => ({ format: 'source' as const, integration })),
      ...(this.tools.data() ?? [])
        .filter(isLockIntegration)
        .map((integration) => ({ format: 'lock' as const, integration })),
      ...(this.channels.data() ?? []).map((integration) => ({
        format: 'notification' as const,
        integration,
      })),
    ];
  }
}
