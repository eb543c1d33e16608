import { Component, computed, model } from '@angular/core';
import { selectTimeOpts } from '~/booking/shared/time-options';
import { controlOf } from '~/core/forms/control-of';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { BackupTime } from '~/models/reschedule-settings';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { VweekdayPipe } from '~/ui-kit/layout/pipes/vweekday-pipe';

export interface BackupDay extends BackupTime {
  checked: boolean;
}

const TIMES = selectTimeOpts('07:00', '22:00');

/** A weekday: whether a job may move to it, and between which times. */
@Component({
  selector: 'app-backup-day',
  imports: [CheckboxComponent, SelectComponent, TranslatePipe, VweekdayPipe],
  template: `
    @let name = day().week_day | vweekday;
    <vesk-checkbox [label]="name" [checked]="day().checked" (checkedChange)="tick(!!$event)" />
    @if (day().checked) {
      <div class="times" role="group" [attr.aria-label]="name">
        <vesk-select
          label="Time"
          icon="assets/svg/time.svg"
          hideSearch
          [items]="startTimes"
          [form]="start"
          (optionChange)="chooseStart($event)"
        />
        <span>{{ 'to' | translate }}</span>
        <vesk-select
          label="Time"
          icon="assets/svg/time.svg"
          hideSearch
          [items]="endTimes()"
          [form]="end"
          (optionChange)="change({ end_time: $event })"
        />
      </div>
    }
  `,
  styles: `
    .times {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto minmax(0, 1fr);
      align-items: end;
      gap: 10px;
      margin-top: 6px;

      > span {
        line-height: 42px;
      }
    }
  `,
})
export class BackupDayComponent {
  readonly day = model.required<BackupDay>();

  protected readonly start = controlOf(() => this.day().start_time);
  protected readonly end = controlOf(() => this.day().end_time);
  protected readonly startTimes = TIMES.slice(0, -1);
  protected readonly endTimes = computed(() =>
    TIMES.filter(({ value }) => value > (this.day().start_time ?? '')),
  );

  protected tick(checked: boolean): void {
    this.change({ checked, start_time: null, end_time: null });
  }

  protected chooseStart(start_time: string): void {
    const { end_time } = this.day();
    this.change({ start_time, end_time: end_time && start_time < end_time ? end_time : null });
  }

  protected change(change: Partial<BackupDay>): void {
    this.day.update((day) => ({ ...day, ...change }));
  }
}
