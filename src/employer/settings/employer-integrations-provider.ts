import { inject, Injectable } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import { IntegrationsService } from '~/integrations/shared/integrations-service';
import { EmployerService } from '../employer-service';

/** Links an HR system, whose staff then become employees. */
@Injectable({ providedIn: 'root' })
export class EmployerIntegrationsProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly integrations = inject(IntegrationsService);
  private readonly employer = inject(EmployerService);

  /** A token that opens the widget once. */
  getMergeLinkToken(): Promise<{ link_token: string }> {
    return this.http.ask('api/v1/customer/customer-integrations/create-merge-link-token', {});
  }

  /** Reads again even after a failure: the link may exist although its answer came too late. */
  async createMergeIntegration(public_token: string): Promise<void> {
    try {
      await this.integrations.addIntegration({ type: 'hris', key: 'merge', data: { public_token } });
    } finally {
      this.queries.invalidate(this.integrations.integrations.key, ...this.employer.staffKeys);
    }
  }
}
