import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { FormAnswersComponent } from '~/schedule/shared/form-answers-component';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { VideoComponent } from '~/ui-kit/layout/video/video-component';
import { JobSectionComponent } from './job-section-component';

/** The notes of a booking for its pro, and the answers to its form. Hidden if there are none. */
@Component({
  selector: 'app-job-note',
  imports: [FormAnswersComponent, JobSectionComponent, PhotoNoteComponent, VideoComponent],
  template: `
    @if (hasContent()) {
      <app-job-section icon="assets/img/information.svg" header="Job Note">
        @for (note of notes.data(); track note.id) {
          @if (note.type === 'text') {
            <p>{{ note.text }}</p>
          } @else if (note.type === 'image') {
            <vesk-photo-note [src]="note.media_url" />
          } @else if (note.media_url) {
            <vesk-video [src]="note.media_url" />
          }
        }
        @if (answers.data()?.length) {
          <app-form-answers [answers]="answers.data()" />
        }
      </app-job-section>
    }
  `,
  styles: `
    p {
      margin: 0;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }

    app-job-section {
      font-size: 13px;
    }

    vesk-photo-note,
    vesk-video,
    app-form-answers {
      max-width: 400px;
    }
  `,
  host: { '[hidden]': '!hasContent()' },
})
export class JobNoteComponent {
  private readonly schedule = inject(ScheduleService);

  readonly bookingId = input.required<number>();

  protected readonly notes = query(() => this.schedule.bookingNotes(this.bookingId()));
  protected readonly answers = query(() => this.schedule.jobBookingFormAnswers(this.bookingId()));
  protected readonly hasContent = computed(
    () => !!(this.notes.data()?.length || this.answers.data()?.length),
  );
}
