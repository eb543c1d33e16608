import { Component, computed, input } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { titleCase } from '~/core/format/title-case';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { WorkflowVersionRun } from '../shared/workflow';

/** Which workflow ran, how it ended and when. */
@Component({
  selector: 'app-run-heading',
  imports: [ImageComponent, ParseDateTimePipe, TranslatePipe],
  template: `
    @let time = run().status_updated_at;
    <span class="header-inline">{{ run().workflow_name }}</span>
    <span class="facts">
      <span class="status" [class.failed]="hasFailed()">
        <vesk-image [src]="hasFailed() ? 'assets/img/block.svg' : 'assets/img/checkmark.svg'" />{{
          status() | translate
        }}
      </span>
      <span class="helper-inline"
        >{{ time | parseDateTime: 'MMM d' : 'local' }} {{ time | parseDateTime: 'h:mma' : 'local' }}</span
      >
    </span>
  `,
  styles: `
    :host {
      display: grid;
      gap: 4px;
      overflow-wrap: anywhere;
    }
    .facts {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 4px 12px;
    }
    .status {
      color: var(--vesk-text-secondary);
      font-size: 13px;
    }
    .failed {
      color: var(--vesk-red);
    }
  `,
})
export class RunHeadingComponent {
  readonly run = input.required<WorkflowVersionRun>();

  protected readonly hasFailed = computed(() => this.run().status === 'failed');
  protected readonly status = computed(() => titleCase(this.run().status));
}
