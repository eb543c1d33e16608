import { Component, computed, inject, output, signal } from '@angular/core';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { pillRows } from './suggestion-pills';

const MINUTES = [2, 3, 5, 7, 8, 12, 15, 18, 22, 28, 33, 45];

/** Requests to begin with, in three rows that drift by. A new chat shows them until its first message. */
@Component({
  selector: 'app-suggestion-pills',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <h2 class="title-inline">{{ 'How can we help?' | translate }}</h2>
    @for (row of rows(); track $index) {
      <div
        class="row"
        (pointerenter)="isPaused.set(true)"
        (pointerleave)="isPaused.set(false)"
        (touchstart)="isPaused.set(true)"
        (touchend)="isPaused.set(false)"
        (touchcancel)="isPaused.set(false)"
      >
        <div class="track">
          <!-- The second copy takes the place of the first, so that the row never ends. -->
          @for (isCopy of [false, true]; track isCopy) {
            @for (pill of row; track pill.id) {
              <button
                type="button"
                [attr.aria-hidden]="isCopy || null"
                [tabIndex]="isCopy ? -1 : 0"
                (click)="chosen.emit(pill.text)"
              >
                <vesk-image class="no-margin" width="16" [src]="'assets/svg/' + pill.icon + '.svg'" />
                {{ pill.displayText | translate }}
                <span>· {{ '{minutes}m ago' | translate: { minutes: pill.minutes } }}</span>
              </button>
            }
          }
        </div>
      </div>
    }
  `,
  styleUrl: './suggestion-pills-component.scss',
  host: { '[class.paused]': 'isPaused()' },
})
export class SuggestionPillsComponent {
  private readonly viewer = inject(Viewer);

  /** The chosen request, for the box. */
  readonly chosen = output<string>();

  protected readonly isPaused = signal(false);
  protected readonly rows = computed(() =>
    pillRows(this.viewer.isRental()).map((row) =>
      row.map((pill) => ({ ...pill, minutes: MINUTES[Math.floor(Math.random() * MINUTES.length)] })),
    ),
  );
}
