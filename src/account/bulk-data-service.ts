import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';

export type BulkScope = 'address_tasks' | 'room_objects' | 'guest_reservations';

export interface BulkImport {
  scope: BulkScope;
  /** Where the uploaded file lies. */
  url: string;
  file_format: 'csv';
  options: Record<string, unknown>;
}

/** Lists of the account as files. */
@Injectable({ providedIn: 'root' })
export class BulkDataService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** The lines of the file. */
  bulkExportItem({ scope }: { scope: BulkScope }): Promise<{ csv_data: string[] }> {
    return this.http.get(api`api/v1/customer/export-data?${{ scope, file_format: 'csv' }}`, 120_000);
  }

  /** Takes the place of what is there. */
  async bulkImportItem(file: BulkImport): Promise<void> {
    try {
      await this.http.post('api/v1/customer/import-data', file, 60_000);
    } finally {
      // Jobs, tasks and counts follow what was replaced, and an import whose answer was lost may have arrived.
      this.queries.markAllOld();
      this.queries.refreshShown();
    }
  }
}
