import { Component, computed, inject, input } from '@angular/core';
import { titleCase } from '~/core/format/title-case';
import { ToDosProvider } from '~/checklists/shared/to-dos-provider';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { JobMediaCardComponent } from '~/job-history/shared/job-media-card-component';
import type { BookingDetails } from '~/models/booking-details';
import type { RemoteInspectionState } from '~/models/to-do-list';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ChecklistRoomComponent } from './checklist-room-component';

const NONE = '(None Requested)';

const BEFORE: Partial<Record<RemoteInspectionState, string>> = {
  photo: '(Before Photo Requested)',
  before_photo_only: '(Before Photo Requested)',
  video: '(Before Video Requested)',
  before_video_only: '(Before Video Requested)',
};

const AFTER: Partial<Record<RemoteInspectionState, string>> = {
  photo: '(After Photo Requested)',
  after_photo_only: '(After Photo Requested)',
  video: '(After Video Requested)',
  after_video_only: '(After Video Requested)',
};

/** What the pros have done of a job's checklist so far, between its before and after photos. */
@Component({
  selector: 'vesk-ongoing-checklist',
  imports: [CardComponent, ChecklistRoomComponent, JobMediaCardComponent, LoadErrorComponent, TranslatePipe],
  template: `
    @if (listId()) {
      <h2 class="header-inline">{{ 'Checklist Updates' | translate }}</h2>
      @if (rooms.data(); as rooms) {
        @if (rooms.length) {
          @if (job().homekeepers.length) {
            <p>{{ workingText() }}</p>
          }
          <app-job-media-card category="before_job" [jobId]="job().id" [emptyHint]="requested().before" />
          @for (room of rooms; track room.id) {
            <app-checklist-room entries="pro" [room]="room" />
          }
          <app-job-media-card category="after_job" [jobId]="job().id" [emptyHint]="requested().after" />
        } @else {
          <vesk-card>
            <p class="muted">{{ waitingText() }}</p>
          </vesk-card>
        }
      } @else {
        <vesk-card><vesk-load-error [query]="rooms" /></vesk-card>
      }
    }
  `,
  styleUrl: '../job-sections.scss',
})
export class OngoingChecklistComponent {
  private readonly toDos = inject(ToDosProvider);

  readonly booking = input.required<BookingDetails>();

  protected readonly job = computed(() => this.booking().booking.current_job);
  protected readonly listId = computed(() => this.booking().booking.task_list?.id);
  protected readonly rooms = query(() =>
    this.listId() ? this.toDos.getToDosForPastJob(this.job().id) : null,
  );
  private readonly lists = query(() => (this.rooms.data()?.length ? this.toDos.allLists : null));

  /** Says which photos and videos the checklist asks for. Empty while this is not known. */
  protected readonly requested = computed(() => {
    const lists = this.lists.data();
    if (!lists) return { before: '', after: '' };
    const state = lists.find(({ id }) => id === this.listId())?.before_after_photos_state ?? 'inactive';
    return { before: BEFORE[state] ?? NONE, after: AFTER[state] ?? NONE };
  });

  private readonly names = computed(() => {
    const [name = '', other = ''] = this.job().homekeepers.map((pro) => titleCase(pro.first_name ?? ''));
    return { name, other };
  });
  protected readonly waitingText = computed(() => {
    const { name, other } = this.names();
    if (other)
      return translate('Checklist and photos will appear here as {name} and {other} update them.', {
        name,
        other,
      });
    if (name) return translate('Checklist and photos will appear here as {name} updates them.', { name });
    return translate('Checklist and photos will appear here as the pro updates them.');
  });
  protected readonly workingText = computed(() => {
    const { name, other } = this.names();
    if (other) return translate('{name} and {other} are working on your checklist now:', { name, other });
    return translate('{name} is working on your checklist now:', { name: name || translate('Pro') });
  });
}
