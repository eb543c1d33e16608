import { Component, computed, inject, input } from '@angular/core';
import { dayText } from '~/core/format/days';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { OverviewRecords } from '../overview-records';
import { type Opener, PropertyActions } from '../property-actions';
import type { JobLine, PropertyInfo } from '../property-info';

interface Shown {
  value: string;
  look?: 'strong' | 'amber' | 'red';
  opens?: Opener;
}

/** The next and the last job of a property, and for rentals what runs low and what is to be paid. */
@Component({
  selector: 'app-status-fields',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <dl>
      @for (field of fields(); track field.label) {
        <div>
          <dt>{{ field.label | translate }}</dt>
          <dd [class]="field.look">
            {{ field.value }}
            @if (!isExample() && field.opens; as opens) {
              <button type="button" [attr.aria-label]="field.label | translate" (click)="opens()">
                <vesk-image class="no-margin" src="assets/svg/chevron-forward.svg" width="14" />
              </button>
            }
          </dd>
        </div>
      }
    </dl>
  `,
  styleUrl: './status-fields-component.scss',
})
export class StatusFieldsComponent {
  private readonly actions = inject(PropertyActions);
  private readonly viewer = inject(Viewer);
  protected readonly isExample = inject(OverviewRecords).isExample;

  readonly property = input.required<Address>();
  readonly info = input.required<Partial<PropertyInfo>>();
  /** Whether missing values are still loading. */
  readonly isLoading = input(false);

  protected readonly fields = computed<(Shown & { label: string })[]>(() => {
    const { actions } = this;
    const property = this.property();
    const { nextJob, lastJob, lowInventory, unpaidBills } = this.info();
    const jobs = [
      {
        label: 'NEXT JOB',
        ...this.job(nextJob, 'No upcoming jobs'),
        opens: nextJob && actions.nextJob(property, nextJob),
      },
      {
        label: 'LAST JOB',
        ...this.job(lastJob, 'No past jobs'),
        opens: lastJob && actions.lastJob(property, lastJob),
      },
    ];
    if (!this.viewer.isRental()) return jobs;
    return [
      ...jobs,
      { label: 'LOW INVENTORY', ...this.count(lowInventory, 'amber', actions.lowInventory(property)) },
      { label: 'UNPAID BILLS', ...this.count(unpaidBills, 'red', actions.unpaidBills(property)) },
    ];
  });

  private job(job: JobLine | null | undefined, none: string): Shown {
    if (job === undefined) return this.unknown();
    if (!job) return { value: translate(none) };
    // Keeps the day on one line.
    const day = dayText(job.date).replaceAll(' ', '\u00a0');
    return { value: `${serviceTitle(job.service || 'Cleaning')} - ${day}`, look: 'strong' };
  }

  private count(count: number | undefined, look: Shown['look'], opens: Opener): Shown {
    return count === undefined
      ? this.unknown()
      : { value: String(count), look: count ? look : undefined, opens };
  }

  private unknown(): Shown {
    return { value: this.isLoading() ? translate('Loading...') : '–' };
  }
}
