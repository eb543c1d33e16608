import { Injectable, inject, signal, untracked } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { isNotFound } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import type { SharedAction, SharedLink, SharedLinks } from './shared-link';

const NOT_FOUND: SharedLink = {
  shared_link_data: { expired: true, action_type: 'not_found', customer: null },
};

/**
 * Reads public links and executes their actions. For the links of a chat:
 *
 *     for (const uuid of sharedLinkUuids(message.text)) this.sharedLinks.fetchAndCache(uuid);
 *     <app-message-text [text]="message.text" [sharedLinks]="sharedLinks.cacheSignal()" />
 */
@Injectable({ providedIn: 'root' })
export class SharedLinkService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly cache = signal<SharedLinks>(new Map());
  private readonly pending = new Set<string>();
  /** The links whose action was carried out here. */
  readonly executed = signal<ReadonlySet<string>>(new Set());

  /** Each link as it was first read, so that a form does not turn into "Expired" by being used. */
  readonly cacheSignal = this.cache.asReadonly();

  getSharedLink<Data = SharedAction>(
    uuid: string,
    wish: { active_only?: boolean; includes?: string[] } = {},
  ): Promise<SharedLink<Data>> {
    return this.http.get(api`api/v1/vesk-website/shared-links/${uuid}?${wish}`);
  }

  /** Never fails. A link that could not be read is asked for again at the next call. */
  fetchAndCache(uuid: string): void {
    if (untracked(this.cache).has(uuid) || this.pending.has(uuid)) return;
    this.pending.add(uuid);
    void this.getSharedLink(uuid)
      .catch((error: unknown) => (isNotFound(error) ? NOT_FOUND : null))
      .then((link) => {
        this.pending.delete(uuid);
        if (link) this.cache.update((links) => new Map(links).set(uuid, link));
      });
  }

  async executeAction(
    uuid: string,
    action: 'add_payment_method',
    parameters: { stripe_card_token: string },
  ): Promise<void> {
    await this.http.post(api`api/v1/vesk-website/shared-links/${uuid}/execute-action`, {
      shared_link_uuid: uuid,
      action,
      action_params: parameters,
    });
    this.executed.update((links) => new Set(links).add(uuid));
    this.queries.invalidate(['payment-methods'], ...MONEY);
  }
}
