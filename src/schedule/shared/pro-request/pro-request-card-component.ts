import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { buildRequestTimeList, getProRequestBody } from '~/booking/shared/request-texts';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobCard } from '~/models/job-card';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { requestedDays } from '../../calendar/parse-events';
import { ChangePro } from '../../change-pro';
import { requestState } from '../../pro-request/request-state';
import { CardLineComponent } from '../cards/card-line-component';
import { FormAnswersComponent } from '../form-answers-component';
import { ScheduleService } from '../schedule-service';
import { ScheduleWrites } from '../schedule-writes';

/**
 * A request to a pro, with all that can be done about it. It waits for an answer, or the pro has proposed other times.
 *
 *     <app-pro-request-card [card]="card" [addressId]="addressId" [afterCancel]="leave" (failed)="error.set($event)" />
 */
@Component({
  selector: 'app-pro-request-card',
  imports: [
    ButtonComponent,
    CardComponent,
    CardLineComponent,
    DividerComponent,
    FormAnswersComponent,
    ImageComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './pro-request-card-component.html',
  styleUrl: '../../cards/cards.scss',
})
export class ProRequestCardComponent {
  private readonly schedule = inject(ScheduleService);
  private readonly writes = inject(ScheduleWrites);
  private readonly changePro = inject(ChangePro);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);

  readonly card = input.required<JobCard>();
  readonly addressId = input.required<number>();
  /** Stands below the heading, if nothing else names the property. */
  readonly addressName = input<string>();
  /** Whether to leave out "Assign Pro". */
  readonly noAssign = input(false, { transform: booleanAttribute });
  /** A function, not an output: the card may be gone when its question closes. */
  readonly afterCancel = input<() => unknown>();
  /** Emits why assigning or cancelling has failed. */
  readonly failed = output<string>();

  private readonly request = computed(() => this.card().template_data.availability_request);
  protected readonly state = computed(() => requestState(this.card()));
  protected readonly name = computed(() => this.card().template_data.homekeeper?.homekeeper_name ?? '');
  protected readonly proRequestBody = computed(() =>
    this.name() && this.request() ? getProRequestBody(this.card()) : '',
  );
  protected readonly requestTimeList = computed(() => {
    const request = this.request();
    return request ? buildRequestTimeList(requestedDays(request)) : [];
  });
  protected readonly answers = query(() => {
    const request = this.request();
    return request && this.state() === 'pending'
      ? this.schedule.proRequestBookingFormAnswers([request.id])
      : null;
  });

  protected readonly goToChangePro = () =>
    this.changePro
      .goToChangePro(this.card(), this.addressId())
      .catch((error: unknown) => this.failed.emit(errorMessage(error)));

  protected readonly goToRequestProCounter = () =>
    this.panel.navigateTo('request-pro-counter', {
      availabilityRequestId: this.request()?.id,
      addressId: this.addressId(),
    });

  protected async cancelProRequest(): Promise<void> {
    const [request, address_id, afterCancel] = [this.request(), this.addressId(), this.afterCancel()];
    if (!request) return;
    const isCancelled = await this.confirmService.confirm({
      title: 'Cancel Request?',
      body: "The pro can no longer accept it. You can always create a new request if you'd like.",
      backText: 'Go Back',
      confirmText: 'Cancel Request',
      isDestructive: true,
      confirmAction: () => this.writes.cancelCrafRequest({ id: request.id, address_id }),
      onFailure: (message) => this.failed.emit(message),
    });
    if (isCancelled) await afterCancel?.();
  }
}
