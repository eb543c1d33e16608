import { Component, computed, inject, input, output } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { IntegrationsService } from '~/integrations/shared/integrations-service';
import type { BookingDetails } from '~/models/booking-details';
import { buildAddressName } from '~/properties/shared/property-names';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { type JobCustomFieldRow, customFieldRows } from './job-facts';
import { JobPageActions } from './job-page-actions';
import { JobSummaryComponent } from './job-summary-component';

/** Says what is done, when and where, with the account's custom fields. */
@Component({
  selector: 'app-job-service-card',
  imports: [
    CardComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    ImageComponent,
    JobSummaryComponent,
    SmallButtonComponent,
    TranslatePipe,
  ],
  template: `
    <vesk-card>
      <div class="stack">
        <app-job-summary [booking]="booking()" [showsWindow]="isRequest()">
          @if (!isRequest()) {
            <vesk-drop-down-menu icon="assets/svg/time-outline.svg" label="Backup Times">
              <vesk-drop-down-menu-item (click)="actions.goToEditBackupTimes(booking())">
                {{ backupTimesText() }}
              </vesk-drop-down-menu-item>
            </vesk-drop-down-menu>
          }
        </app-job-summary>
        <p class="line"><vesk-image class="muted" src="assets/svg/home-outline.svg" />{{ addressName() }}</p>
        @for (field of customFields(); track field.key) {
          <div class="line">
            <vesk-image class="muted" src="assets/svg/pricetag-outline.svg" />
            <p class="grow">
              <span class="muted">{{ field.name }}:</span> {{ field.value || ('N/A' | translate) }}
            </p>
            <vesk-small-button
              iconOnly
              image="assets/svg/create-outline.svg"
              [text]="'Edit {name}' | translate: { name: field.name }"
              (buttonClick)="editField.emit(field)"
            />
          </div>
        }
      </div>
    </vesk-card>
  `,
  styleUrl: '../job-sections.scss',
})
export class ServiceCardComponent {
  private readonly integrations = inject(IntegrationsService);
  protected readonly actions = inject(JobPageActions);

  readonly booking = input.required<BookingDetails>();
  readonly editField = output<JobCustomFieldRow>();

  private readonly definitions = query(() => this.integrations.customFields('Booking'));

  protected readonly isRequest = computed(() => Boolean(this.booking().job_request_status));
  protected readonly addressName = computed(() => buildAddressName(this.booking().address));
  protected readonly customFields = computed(() => {
    const definitions = this.definitions.data();
    return definitions ? customFieldRows(this.booking(), definitions) : [];
  });
  protected readonly backupTimesText = computed(() => {
    const n = this.booking().substitute_search?.backup_times?.filter(({ selected }) => selected).length ?? 0;
    return n === 1
      ? translate('Backup Times (1 time added)')
      : translate('Backup Times ({n} times added)', { n });
  });
}
