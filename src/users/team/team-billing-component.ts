import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardService } from '~/payments/shared/card-service';
import { PaymentMethodCardComponent } from '~/payments/shared/payment-method-card-component';
import { OutsideLinkComponent } from '~/schedule/shared/outside-link-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';

/** The card that pays for the jobs at a group's properties. */
@Component({
  selector: 'app-team-billing',
  imports: [
    AlertComponent,
    LoadErrorComponent,
    OutsideLinkComponent,
    PaymentMethodCardComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './team-billing-component.html',
  styleUrl: '../sections.scss',
})
export class TeamBillingComponent {
  private readonly cardService = inject(CardService);
  private readonly panel = inject(RightSidePanelService);

  readonly teamId = input.required<number>();

  protected readonly viewer = inject(Viewer);
  protected readonly cards = query(() => this.cardService.creditCardsForTeams([this.teamId()]));
  protected readonly teamCard = computed(() => this.cards.data()?.[0]);

  protected chooseCard(): void {
    const teamId = this.teamId();
    void this.panel.navigateTo('payment-methods/payment-method-form', { teamId, backPage: `team/${teamId}` });
  }
}
