import { Injectable, inject } from '@angular/core';
import type { MetadataEntry } from '~/models/metadata-entry';
import { api } from '../http/api';
import type { QuerySource } from '../data/query-client';
import { HttpClientService } from '../http/http-client-service';

/**
 * Small values that the back end keeps. "language", "theme_mode" and "app_theme_variant" belong to the signed-in user,
 * all others to the account. A value written under "language" is read as "external.language"; "theme_mode" and
 * "app_theme_variant" keep their names.
 */
@Injectable({ providedIn: 'root' })
export class AccountMetadata {
  private readonly http = inject(HttpClientService);

  getMetadata(keys: string[]): Promise<MetadataEntry[]> {
    return this.http.get(api`api/v1/customer/metadata?keys[]=${keys}`);
  }

  async getValue(key: string): Promise<string | null> {
    const [entry] = await this.getMetadata([key]);
    return entry?.value ?? null;
  }

  /** The value for a page that changes it, and must not start from an old copy. */
  value(key: string): QuerySource<string | null> {
    return { key: ['metadata', key], fetch: () => this.getValue(key), keep: 0 };
  }

  async addMetadata(key: string, value: unknown): Promise<void> {
    await this.http.post('api/v1/customer/metadata', { key, value });
  }
}
