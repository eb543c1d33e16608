import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { CustomField, CustomFieldModel } from './custom-field';

/** What the account has connected or added to its records. */
@Injectable({ providedIn: 'root' })
export class IntegrationsService {
  private readonly http = inject(HttpClientService);

  /** Of one kind of record, or of all. */
  customFields(model?: CustomFieldModel): QuerySource<CustomField[]> {
    return {
      key: ['custom-fields', model ?? ''],
      fetch: () => this.http.get(api`api/v1/customer/custom-fields?${{ model_type: model }}`),
    };
  }
}
