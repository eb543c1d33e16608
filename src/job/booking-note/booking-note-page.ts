import { Component, inject, linkedSignal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { QueryClient } from '~/core/data/query-client';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { pageBooking, storedBooking } from '../page-booking';
import { saveTextNote, textNotes } from '~/schedule/shared/text-note';

/** Writes, changes or removes the note of a job. Parameters: `bookingId`; `backPage` with its `params`. */
@Component({
  selector: 'app-booking-note-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    TextComponent,
    TextareaComponent,
  ],
  template: `
    <app-page title="Job Note" canGoBack [loading]="booking.pending()">
      @if (booking.data()) {
        <form class="fields" [veskForm]="submission">
          <vesk-text
            class="text-center"
            secondaryBody="Use a job note to convey general notes for this job to your pro. You can use a job note instead of checklists or to supplement them."
          />
          <vesk-card>
            <vesk-textarea
              label="Job Note"
              icon="assets/svg/information-circle-outline.svg"
              [form]="textNote"
            />
          </vesk-card>
          <vesk-error-message [text]="submission.error()" />
          <vesk-button class="primary" text="Save Note" [action]="saveBookingNote" />
        </form>
      } @else {
        <vesk-load-error [query]="booking" />
      }
    </app-page>
  `,
})
export class BookingNotePage {
  private readonly params = inject(PageParams);
  private readonly pages = inject(PageFinder);
  private readonly panel = inject(RightSidePanelService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly writes = inject(ScheduleWrites);

  protected readonly booking = pageBooking();

  protected readonly textNote = new FormControl('', { nonNullable: true });
  /** The stored text when the person began to type, perhaps before a reload. */
  private readonly before = linkedSignal<string, string>({
    source: () => textNotes(this.booking.data()?.booking_notes).at(-1)?.text ?? '',
    computation: (stored, previous) =>
      this.textNote.dirty
        ? (previous?.value ?? this.params.get<{ before: string }>('entered')?.before ?? stored)
        : stored,
  });
  protected readonly submission = new Submission(new FormGroup({ textNote: this.textNote }), () => ({
    textNote: this.before(),
  }));

  constructor() {
    keepEntered(this.submission.form, () => ({ ...this.submission.changes(), before: this.before() }));
  }

  protected readonly saveBookingNote = this.submission.action(async () => {
    const opened = Number(this.booking.data()?.booking.id);
    const { booking, booking_notes } = await storedBooking(this.queries, this.schedule, opened);
    const texts = { before: this.before(), entered: this.textNote.value };
    await saveTextNote(this.writes, booking.id, textNotes(booking_notes).at(-1), texts);
    const backPage = this.params.get<string>('backPage');
    await this.panel.leavePage(this.params, {
      backPage: backPage && this.pages.find(backPage) ? backPage : undefined,
      values: this.params.get<PageValues>('params'),
    });
  });
}
