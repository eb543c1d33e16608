import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { JsonFormatterComponent } from '../../json-formatter/json-formatter-component';
import { WebhookTrials, type AttemptPageParams } from '../webhook-trials';

/** Shows what was sent to an endpoint, and the result. Parameters: `AttemptPageParams`. */
@Component({
  selector: 'app-webhook-attempt-page',
  imports: [ButtonComponent, CardComponent, JsonFormatterComponent, PageComponent, TranslatePipe],
  templateUrl: './webhook-attempt-page.html',
})
export class WebhookAttemptPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly given = this.params.all() as Partial<AttemptPageParams>;

  protected readonly title = this.given.customTitle;
  protected readonly outcome = inject(WebhookTrials).outcome(this.given.outcomeId ?? '');

  protected readonly leadOn = () => {
    const { nextPage = 'webhook-details', webhookId } = this.given;
    // Opens new details: a details page further back would show another webhook.
    return nextPage === 'webhook-details' && this.title === 'Webhook Added'
      ? this.panel.replacePage(this.params, nextPage, { webhookId })
      : this.panel.returnTo(this.params, nextPage, { webhookId });
  };

  constructor() {
    leaveWhen(() => !this.outcome, 'webhook-details', { webhookId: this.given.webhookId });
  }
}
