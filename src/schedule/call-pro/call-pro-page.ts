/*
 * Shows the number the client should call from and a button that dials the job's pro. The job id
 * from the page's parameters selects the card, the card gives the pro and the number to dial, and
 * the client's settings give the phone on file. The content waits for both the card and the
 * settings; a loaded list without the job shows an alert instead. Without a job id, the page opens
 * the way to the schedule.
 */
import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import { dial, telAddress } from '../shared/dial';
import { ScheduleService } from '../shared/schedule-service';
import { WayToSchedule } from '../shared/way-to-schedule';

export interface CallProParams {
  addressId: number;
  jobId: number;
}

/** Calls the pro of a job. Parameters: `CallProParams`. */
@Component({
  selector: 'app-call-pro-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    LoadErrorComponent,
    PageComponent,
    TelephonePipe,
    TextComponent,
    TranslatePipe,
  ],
  template: `
    <app-page canGoBack [title]="title()">
      @if (cards.data() && !card()) {
        <vesk-alert class="text-center">{{ 'This record does not exist any more.' | translate }}</vesk-alert>
      } @else if (card() && settings.data()) {
        <div class="stack text-center">
          @if (clientPhone(); as phone) {
            <p>
              {{ 'Please use phone number on file:' | translate }} <b>{{ phone | telephone: 'format' }}</b>
            </p>
          } @else {
            <p>
              {{
                'You have no phone number on file. Please add a phone number to call your pro.' | translate
              }}
              <vesk-text
                class="link"
                actionBody="Add Phone Number"
                (action)="panel.navigateTo('contact-info')"
              />
            </p>
          }
          @if (windowService.isDesktopRes && canCall()) {
            <p>
              {{ pro()?.first_name }} <b>{{ proPhone() | telephone: 'format' }}</b>
            </p>
          }
          <vesk-button
            class="primary full-width"
            type="button"
            image="assets/svg/call.svg"
            [text]="title()"
            [disabled]="!canCall()"
            [action]="callPro"
          />
        </div>
      } @else {
        <vesk-load-error [query]="reads" />
      }
    </app-page>
  `,
  styleUrl: '../cards/cards.scss',
})
export class CallProPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly schedule = inject(ScheduleService);
  protected readonly panel = inject(RightSidePanelService);
  protected readonly windowService = inject(WindowService);

  /**
   * A missing or unreadable id becomes 0 or NaN. Both are falsy, so the query below asks for no
   * cards and the constructor leads away.
   */
  private readonly jobId = Number(this.params.get('jobId'));
  protected readonly cards = query(() =>
    this.jobId ? this.schedule.jobCards(Number(this.params.get('addressId')), [this.jobId]) : null,
  );
  protected readonly settings = query(() => this.client.settings);
  /**
   * Joins both reads for the load error element, which stands in whenever the card or the settings
   * are not there yet.
   */
  protected readonly reads = together(this.cards, this.settings);

  /**
   * Takes the last card that carries the job, should several do so. It stays undefined while the
   * cards load, which is why the template also checks `cards.data()` before it says that the
   * record is gone.
   */
  protected readonly card = computed(
    () =>
      this.cards.data()?.findLast(({ template_data }) => template_data.job?.id === this.jobId)?.template_data,
  );
  /**
   * Only the first pro on the card counts, for the name as well as the number.
   */
  protected readonly pro = computed(() => this.card()?.homekeepers?.[0]);
  /** The number to dial: never a marketplace pro's own. */
  protected readonly proPhone = computed(() =>
    this.card()?.job?.is_private ? this.pro()?.phone : this.pro()?.masked_phone_number,
  );

  /**
   * Also undefined before the settings arrive. The template waits for them, so it does not ask for
   * a phone number too early.
   */
  protected readonly clientPhone = computed(() => this.settings.data()?.profile.phone);
  /**
   * Calling needs both a phone on file and a pro's number that `telAddress` can turn into an
   * address. Otherwise the button is disabled and the number is not shown on a desktop.
   */
  protected readonly canCall = computed(() => !!this.clientPhone() && telAddress(this.proPhone()) !== null);
  /**
   * Serves as both page title and button text. It reads "Call Pro" until the card brings a first
   * name.
   */
  protected readonly title = computed(() => {
    const name = this.pro()?.first_name;
    return name ? translate('Call {name}', { name }) : 'Call Pro';
  });

  /**
   * An arrow function keeps `this` when the button runs it, and the number is read at the press,
   * not when the page is built.
   */
  protected readonly callPro = () => dial(this.proPhone());

  constructor() {
    // `inject` works only while the page is being constructed, so the service is fetched here, and
    // only when it is needed.
    if (!this.jobId) void inject(WayToSchedule).open();
  }
}
