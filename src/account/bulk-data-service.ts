import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';

export type BulkScope = 'address_tasks' | 'room_objects' | 'guest_reservations';

export interface BulkImport {
  scope: BulkScope;
  /** The address of the uploaded file. */
  url: string;
  file_format: 'csv';
  options: Record<string, unknown>;
}

/** Exports and imports lists of the account as files. */
@Injectable({ providedIn: 'root' })
export class BulkDataService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** Resolves with the file's lines. */
  bulkExportItem({ scope }: { scope: BulkScope }): Promise<{ csv_data: string[] }> {
    return this.http.get(api`api/v1/customer/export-data?${{ scope, file_format: 'csv' }}`, 120_000);
  }

  /** Replaces a list of the account by the lines of the file. */
  async bulkImportItem(file: BulkImport): Promise<void> {
    try {
      await this.http.post('api/v1/customer/import-data', file, 60_000);
    } finally {
      // Reads all data anew, since much depends on the list. Even after an error, the import may have arrived.
      this.queries.markAllOld();
      this.queries.refreshShown();
    }
  }
}
