import { Component, inject, input } from '@angular/core';
import { ToDosProvider } from '~/checklists/shared/to-dos-provider';
import { query } from '~/core/data/query';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ChecklistCorrections } from '../checklist/checklist-corrections';
import { ChecklistRoomComponent } from '../checklist/checklist-room-component';

/** The checklist of a finished job, which customers can correct: `<app-job-checklist-display [jobId]="job.id" />`. */
@Component({
  selector: 'app-job-checklist-display',
  imports: [ChecklistRoomComponent, LoadErrorComponent],
  template: `
    @if (rooms.data(); as rooms) {
      @for (room of rooms; track room.id) {
        <app-checklist-room [room]="room" [corrections]="corrections" />
      }
    } @else {
      <vesk-load-error [query]="rooms" />
    }
  `,
  styles: ':host { display: grid; gap: 12px; }',
})
export class JobChecklistDisplayComponent {
  private readonly toDosProvider = inject(ToDosProvider);

  readonly jobId = input.required<number>();

  protected readonly rooms = query(() => this.toDosProvider.getToDosForPastJob(this.jobId()));
  protected readonly corrections = new ChecklistCorrections(this.jobId);
}
