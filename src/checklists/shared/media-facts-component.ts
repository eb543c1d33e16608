import { Component, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { MediaMetadataService } from './media-metadata';

/** Where and when a stored photo or video was taken, as its file says: `<app-media-facts [url]="photo" />`. */
@Component({
  selector: 'app-media-facts',
  imports: [ParseDateTimePipe, TranslatePipe],
  template: `
    @if (metadata.data(); as facts) {
      <p>{{ 'Location:' | translate }} {{ facts.location | translate }}</p>
      @if (facts.displayDate; as date) {
        <p>
          {{ 'Timestamp:' | translate }} {{ date | parseDateTime: 'ddd MMM d' }}
          {{ date | parseDateTime: 'h:mma' }}
        </p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      color: var(--vesk-text-muted);
      font-size: 12px;
    }

    p {
      margin: 0;
    }
  `,
})
export class MediaFactsComponent {
  private readonly files = inject(MediaMetadataService);

  readonly url = input.required<string>();

  protected readonly metadata = query(() => this.files.of(this.url()));
}
