import { Component, booleanAttribute, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { BookingDraft } from '../../shared/sending/booking-draft';
import { RequestTimeRangeListPipe } from '../pipes/request-time-range-list-pipe';
import { movedText, startTexts, windowTexts } from '../sending/draft-summary';

/** Shows the times of a draft: its starts, its window, or the times that it offers. */
@Component({
  selector: 'app-draft-times',
  imports: [ImageComponent, RequestTimeRangeListPipe, TextComponent, TranslatePipe],
  template: `
    @let shown = draft();
    @if (shown.kind === 'pro_request') {
      <div class="line">
        <vesk-image class="no-margin" width="18" src="assets/svg/time-outline.svg" />
        <div>
          {{ 'Times Requested:' | translate }}
          @for (day of shown.body.request_time_blocks | requestTimeRangeList; track day) {
            <div><vesk-text markup [body]="day" /></div>
          }
        </div>
      </div>
    }
    @for (line of lines(); track $index) {
      <div class="line">
        <vesk-image class="no-margin" width="18" src="assets/svg/calendar-outline.svg" />
        <span>{{ line.label | translate }} {{ line.text }}</span>
      </div>
    }
  `,
  styleUrl: './lines.scss',
  styles: ':host { display: grid; gap: inherit; }',
})
export class DraftTimesComponent {
  readonly draft = input.required<BookingDraft>();
  /** Whether to use the short labels for a window. */
  readonly short = input(false, { transform: booleanAttribute });

  protected readonly lines = computed(() => {
    const draft = this.draft();
    if (draft.kind === 'pro_request') return [];
    if (draft.kind !== 'request') {
      const moved = draft.kind === 'booking' && draft.movedFrom ? [movedText(draft.movedFrom)] : [];
      return [...startTexts(draft), ...moved].map((text) => ({ label: '', text }));
    }
    const { earliest, latest } = windowTexts(draft);
    return [
      { label: this.short() ? 'Earliest:' : 'Earliest Start:', text: earliest },
      { label: this.short() ? 'Latest:' : 'Latest Finish:', text: latest },
    ];
  });
}
