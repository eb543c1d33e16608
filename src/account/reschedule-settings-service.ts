import { Injectable, inject } from '@angular/core';
import type { RescheduleSettings } from '~/models/reschedule-settings';
import {
  type DayEntry,
  type Switches,
  scheduleAssuranceDataFormat,
  scheduleAssuranceFormat,
} from './reschedule-bodies';
import { BackupTimesService } from './shared/backup-times-service';

/** Saves whether other pros may come, together with the backup times. Replaces all earlier settings. */
@Injectable({ providedIn: 'root' })
export class RescheduleSettingsService {
  private readonly backupTimes = inject(BackupTimesService);

  saveScheduleAssuranceData(days: readonly DayEntry[], switches: Switches): Promise<void> {
    return this.backupTimes.saveSettings(scheduleAssuranceDataFormat(days, switches));
  }

  saveScheduleAssurance(
    days: readonly DayEntry[],
    state: RescheduleSettings['state'],
    allow: 'allow' | 'notAllow',
  ): Promise<void> {
    const plan = JSON.parse(localStorage.getItem('plan') ?? 'null') as { oneMoreDays?: unknown } | null;
    return this.backupTimes.saveSettings(scheduleAssuranceFormat(days, state, allow, plan));
  }
}
