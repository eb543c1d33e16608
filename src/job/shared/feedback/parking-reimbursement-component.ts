import { Component, computed, inject, input, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { ParkingAnswer } from '~/models/parking-reimbursement';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { RoundButtonComponent } from '~/ui-kit/layout/round-button/round-button-component';
import { ParkingReimbursementService } from '../../feedback/parking-reimbursement-service';

/**
 * The parking requests of a job's pros that wait for an answer. Takes no room without one.
 *
 *     <app-parking-reimbursement [cleaningId]="jobId" />
 */
@Component({
  selector: 'app-parking-reimbursement',
  imports: [CardComponent, PhotoNoteComponent, RoundButtonComponent, TranslatePipe, VCurrencyPipe],
  template: `
    @if (pending().length) {
      <vesk-card>
        <div class="fields">
          <h3 class="header-inline">{{ 'Parking Reimbursement Request' | translate }}</h3>
          @for (request of pending(); track request.id) {
            @let values = { name: request.homekeeper.name, amount: (request.amount | vcurrency) ?? '' };
            <section>
              <p>
                {{
                  'Your pro {name} is requesting reimbursement for {amount} that they paid for parking during this cleaning. 100% of reimbursement goes to the pro.'
                    | translate: values
                }}
              </p>
              <fieldset class="round-choices" [disabled]="isAnswering()">
                <vesk-round-button
                  class="red"
                  icon="assets/svg/close.svg"
                  label="Reject Request - Pay Max of $0"
                  (action)="answer(request.id, 'rejected')"
                />
                <vesk-round-button
                  class="green"
                  icon="assets/svg/checkmark.svg"
                  [label]="'Accept Request - Pay {amount}' | translate: values"
                  (action)="answer(request.id, 'approved')"
                />
              </fieldset>
              <vesk-photo-note [src]="request.photo_url" />
            </section>
          }
        </div>
      </vesk-card>
    }
  `,
  styleUrl: '../../feedback/round-choices.scss',
  styles: `
    p {
      margin: 0;
    }
    vesk-photo-note {
      justify-self: center;
      width: min(100%, 240px);
    }
  `,
  host: { '[style.display]': 'pending().length ? "block" : "none"' },
})
export class ParkingReimbursementComponent {
  private readonly parkingReimbursement = inject(ParkingReimbursementService);
  private readonly util = inject(UtilService);

  readonly cleaningId = input.required<number>();

  private readonly requests = query(() => this.parkingReimbursement.listRequests(this.cleaningId()));
  protected readonly pending = computed(
    () => this.requests.data()?.filter(({ status }) => status === 'pending') ?? [],
  );
  protected readonly isAnswering = signal(false);

  protected async answer(id: number, status: ParkingAnswer): Promise<void> {
    if (this.isAnswering()) return;
    this.isAnswering.set(true);
    try {
      await this.parkingReimbursement.responseRequest(this.cleaningId(), id, status);
    } catch (error) {
      this.util.showError(errorMessage(error));
    } finally {
      this.isAnswering.set(false);
    }
  }
}
