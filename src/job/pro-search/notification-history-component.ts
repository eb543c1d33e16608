import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { WaterfallHistoryEntry } from '~/models/waterfall-history-entry';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { NotificationDetailsParams } from './notification-details-params';
import { SearchStepComponent } from './search-step-component';
import { timelineStep } from './timeline-step';

/** The search for a pro as a timeline. Steps from before the last cancellation are folded away. */
@Component({
  selector: 'vesk-notification-history',
  imports: [ImageComponent, NgTemplateOutlet, SearchStepComponent, TranslatePipe],
  template: `
    <ng-template #list let-steps>
      @for (step of steps; track step.entry.data.id ?? $index) {
        <app-search-step
          [step]="step"
          (viewPro)="viewProAction.emit($event)"
          (viewHistory)="viewHistoryDetails.emit($event)"
        />
      }
    </ng-template>
    @if (earlier().length) {
      <button
        type="button"
        class="clickable-small-helper-inline"
        [attr.aria-expanded]="showFullHistory()"
        (click)="toggleFullHistory()"
      >
        {{ (showFullHistory() ? 'Show less' : 'View more history') | translate }}
        <vesk-image width="12" src="assets/svg/chevron-down-white.svg" />
      </button>
      <div class="earlier" [inert]="!showFullHistory()">
        <div><ng-container *ngTemplateOutlet="list; context: { $implicit: earlier() }" /></div>
      </div>
    }
    <div class="latest"><ng-container *ngTemplateOutlet="list; context: { $implicit: latest() }" /></div>
  `,
  styles: `
    button {
      margin-bottom: 8px;

      &[aria-expanded='false'] vesk-image {
        rotate: 180deg;
      }
    }

    .earlier {
      --text-color: var(--vesk-text-muted);
      --dot: var(--vesk-border-strong);
      display: grid;
      grid-template-rows: 1fr;
      transition:
        grid-template-rows 0.4s,
        opacity 0.3s,
        visibility 0.4s;

      &[inert] {
        grid-template-rows: 0fr;
        opacity: 0;
        visibility: hidden;
      }

      > div {
        overflow: hidden;
      }
    }

    .latest > :last-child {
      --line: transparent;
    }
  `,
})
export class NotificationHistoryComponent {
  readonly items = input.required<readonly WaterfallHistoryEntry[]>();
  readonly isSearchingForPro = input(true);
  readonly hasQuotes = input(false);
  readonly viewProAction = output<number>();
  readonly viewHistoryDetails = output<NotificationDetailsParams>();

  private readonly steps = computed(() => {
    const search = { isSearchingForPro: this.isSearchingForPro(), hasQuotes: this.hasQuotes() };
    return this.items().map((entry) => timelineStep(entry, search));
  });
  private readonly fold = computed(() =>
    Math.max(
      0,
      this.items().findLastIndex(({ data }) => data.type === 'canceled'),
    ),
  );

  protected readonly earlier = computed(() => this.steps().slice(0, this.fold()));
  protected readonly latest = computed(() => this.steps().slice(this.fold()));
  protected readonly showFullHistory = signal(false);

  protected toggleFullHistory(): void {
    this.showFullHistory.update((isShown) => !isShown);
  }
}
