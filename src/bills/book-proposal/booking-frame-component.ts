import { Component, inject, input } from '@angular/core';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Proposal } from '~/models/proposal';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ProposalExit } from '../proposals/proposal-exit';

/** The frame for a form between a proposal and its booking. */
@Component({
  selector: 'app-booking-frame',
  imports: [AlertComponent, PageComponent, ServiceTitlePipe, TranslatePipe, VCurrencyPipe],
  template: `
    <app-page title="Book Job" noLogo [canGoBack]="canGoBack()">
      @if (proposal(); as proposal) {
        <div class="column">
          <vesk-alert>
            <div class="service header-inline">
              <h2>{{ proposal.service_details.service_name | serviceTitle }}</h2>
              <span>{{ proposal.service_details.price | vcurrency }}</span>
            </div>
            <p>{{ proposal.description }}</p>
          </vesk-alert>
          <ng-content />
          <button type="button" class="action-body-inline" (click)="bookLater()">
            {{ 'Nevermind, Book Later' | translate }}
          </button>
        </div>
      }
    </app-page>
  `,
  styleUrl: './booking-frame-component.scss',
})
export class BookingFrameComponent {
  private readonly navCtrl = inject(CustomNavController);
  private readonly exit = new ProposalExit();

  readonly proposal = input.required<Proposal | undefined>();
  readonly canGoBack = input(false);

  protected bookLater(): void {
    void (this.exit.hub ? this.exit.leave() : this.navCtrl.back());
  }
}
