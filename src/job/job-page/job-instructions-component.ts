import { Component, computed, inject, input, output } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { TaskDropdownComponent } from '~/maintenance/shared/picker/task-dropdown-component';
import { TaskTitlesComponent } from '~/maintenance/shared/picker/task-titles-component';
import { TasksService } from '~/maintenance/shared/picker/tasks-service';
import type { BookingDetails } from '~/models/booking-details';
import { FormAnswersComponent } from '~/schedule/shared/form-answers-component';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { textNotes } from '~/schedule/shared/text-note';

/** The instructions for the pro: checklist, notes, linked tasks and the answers to the booking form. */
@Component({
  selector: 'app-job-instructions',
  imports: [
    CardComponent,
    FormAnswersComponent,
    ImageComponent,
    LoadErrorComponent,
    PillButtonComponent,
    SmallButtonComponent,
    TaskDropdownComponent,
    TaskTitlesComponent,
    TranslatePipe,
  ],
  templateUrl: './job-instructions-component.html',
  styleUrl: '../job-sections.scss',
})
export class JobInstructionsComponent {
  private readonly schedule = inject(ScheduleService);

  readonly booking = input.required<BookingDetails>();
  readonly editChecklist = output();
  readonly editNote = output();

  protected readonly answers = query(() => this.schedule.jobBookingFormAnswers(this.booking().booking.id));
  protected readonly tasks = new TasksService(() => {
    const { id, address_id } = this.booking().booking;
    return address_id ? { addressId: address_id, bookingId: id } : null;
  });
  protected readonly notes = computed(() => textNotes(this.booking().booking_notes));
  protected readonly checklist = computed(() => {
    const list = this.booking().booking.task_list;
    return list?.id ? list : null;
  });
}
