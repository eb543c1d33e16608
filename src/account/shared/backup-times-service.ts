import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { BackupTimeOption } from '~/models/backup-time-option';
import type { BackupTime, RescheduleSettings } from '~/models/reschedule-settings';
import { ClientService } from './client-service';

/** The times to which jobs may move if their pro can't come: for the account, and for single jobs. */
@Injectable({ providedIn: 'root' })
export class BackupTimesService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly client = inject(ClientService);

  readonly settings: QuerySource<RescheduleSettings> = {
    key: ['backup-times'],
    fetch: async () => this.http.get(await this.path()),
  };

  getScheduleAssurance(): Promise<RescheduleSettings> {
    return this.queries.fetch(this.settings);
  }

  /** Saves the times, not whether another pro may come. */
  async saveBackupTimes(times: BackupTime[]): Promise<void> {
    const settings = await this.queries.fetch(this.settings, 0);
    await this.saveSettings({ ...settings, times });
  }

  async saveSettings(settings: RescheduleSettings): Promise<void> {
    await this.http.put(await this.path(), settings);
    this.queries.invalidate(this.settings.key);
  }

  /** All times that are offered for the job, the chosen ones marked. */
  jobBackupTimes(bookingId: number): QuerySource<BackupTimeOption[]> {
    return {
      key: ['backup-times', 'job', bookingId],
      fetch: () => this.http.get(api`api/v1/customer/bookings/${bookingId}/backup-times`),
    };
  }

  async saveJobBackupTimes(
    bookingId: number,
    times: Pick<BackupTimeOption, 'date' | 'start_time'>[],
  ): Promise<void> {
    await this.http.post(api`api/v1/customer/bookings/${bookingId}/backup-times`, { times });
    this.queries.invalidate(this.jobBackupTimes(bookingId).key, ['schedule']);
  }

  private async path(): Promise<string> {
    const { customer_account: account } = await this.client.getMe();
    return api`api/v1/customers/${account.id}/settings/reschedule`;
  }
}

export function hasBackupTime({ start_time }: BackupTime): boolean {
  return start_time !== null && start_time !== '00:00';
}
