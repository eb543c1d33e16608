import { Component, computed, input, output } from '@angular/core';
import { titleCase } from '~/core/format/title-case';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { RequestEvent } from '../../calendar/schedule-event';
import { JobBadgeComponent } from '../../shared/job-badge-component';

/** A request to a pro in the grid of a week. A press is a `click` of the element, except on "View All Times". */
@Component({
  selector: 'app-request-tile',
  imports: [ImageComponent, JobBadgeComponent, TranslatePipe],
  template: `
    <div class="title">
      <vesk-image width="13" [src]="request().icon" />
      <span class="name">{{ title() }}</span>
    </div>
    <button type="button" class="open">
      @if (request().isCountered) {
        <span class="proposal">{{
          '{name} Proposed Other Times:' | translate: { name: request().title }
        }}</span>
      } @else {
        <span class="visually-hidden">{{ title() }}</span>
      }
      @for (day of days(); track $index) {
        <span class="day">
          <b>{{ day.date }}</b>&ngsp;<span>{{ day.times }}</span>
        </span>
      }
    </button>
    @if (days().length < request().parsedRequestTimes.length) {
      <button type="button" class="all-times" (click)="viewAllRequestTimes($event)">
        {{ 'View All Times' | translate }}
      </button>
    }
    @if (!request().isCountered) {
      <app-job-badge [status]="request().status" />
    }
  `,
  styleUrl: './request-tile-component.scss',
  host: { class: 'amber' },
})
export class RequestTileComponent {
  readonly request = input.required<RequestEvent>();
  readonly showsAllTimes = input(false);
  readonly viewAllTimes = output();

  protected readonly title = computed(() => titleCase(this.request().title));
  protected readonly days = computed(() =>
    this.request().parsedRequestTimes.slice(0, this.showsAllTimes() ? undefined : 1),
  );

  protected viewAllRequestTimes(event: Event): void {
    event.stopPropagation();
    this.viewAllTimes.emit();
  }
}
