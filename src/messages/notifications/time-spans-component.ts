import { Component, computed, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { selectTimeOpts } from '~/booking/shared/time-options';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { type Span, withStart } from './type-entry';

/** The spans of one day in which a notification may be sent. */
@Component({
  selector: 'app-time-spans',
  imports: [FormsModule, ImageComponent, SelectComponent, TranslatePipe],
  template: `
    @for (line of lines(); track $index) {
      @let span = line.span;
      <div class="span">
        <vesk-select
          label="Earliest"
          icon="assets/svg/time-outline.svg"
          errorMessage="Select a valid time"
          [items]="timeOpts"
          [ngModel]="span.start_time"
          (optionChange)="replace($index, withStart(span, $event))"
        />
        <span class="between" aria-hidden="true">-</span>
        <vesk-select
          label="Latest"
          errorMessage="Select a valid time"
          [items]="line.endTimes"
          [ngModel]="span.end_time"
          (optionChange)="replace($index, { start_time: span.start_time, end_time: $event })"
        />
        <vesk-image
          class="no-margin between"
          width="18"
          src="assets/img/trash-icon-outline.svg"
          label="Remove"
          (action)="removeTimeRange($index)"
        />
      </div>
    }
    <button type="button" class="action-body-inline" (click)="addTimeRange()">
      {{ '+ Add Time Restriction' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
      padding: 4px 0 12px;
    }
    .span {
      display: grid;
      grid-template-columns: minmax(0, 1.15fr) auto minmax(0, 1fr) auto;
      align-items: end;
      gap: 8px;
    }
    .between {
      margin-bottom: 10px !important;
      color: var(--vesk-text-muted);
    }
    button {
      --text-color: var(--vesk-accent);
      justify-self: start;
    }
  `,
})
export class TimeSpansComponent {
  readonly spans = input.required<Span[]>();
  readonly spansChange = output<Span[]>();

  protected readonly timeOpts = selectTimeOpts();
  protected readonly withStart = withStart;
  protected readonly lines = computed(() =>
    this.spans().map((span) => ({
      span,
      endTimes: span.start_time ? this.timeOpts.filter(({ value }) => value > span.start_time) : [],
    })),
  );

  protected addTimeRange(): void {
    this.spansChange.emit([...this.spans(), { start_time: '', end_time: '' }]);
  }

  protected replace(position: number, span: Span): void {
    this.spansChange.emit(this.spans().with(position, span));
  }

  protected removeTimeRange(position: number): void {
    this.spansChange.emit(this.spans().toSpliced(position, 1));
  }
}
