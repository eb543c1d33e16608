import { Component, computed, inject, input, signal } from '@angular/core';
import { agentEnabled } from '~/ai/shared/agent-enabled';
import { agentParams } from '~/ai/shared/agents';
import { onPageShown } from '~/core/navigation/page-visibility';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { HelpTipComponent } from '~/ui-kit/layout/help-tip/help-tip-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { KeptOnDevice } from '../kept-on-device';
import { type ProxyNumber, formatSmartNumber } from '../shared/proxy-number';

const AGENT = agentParams('messages_agent');

/** The header of the inbox: the smart numbers, whether texts are forwarded, and the way to the agent. */
@Component({
  selector: 'app-messages-header',
  imports: [AgentButtonComponent, HelpTipComponent, PageHeaderComponent, SmallButtonComponent, TranslatePipe],
  templateUrl: './messages-header-component.html',
  styles: `
    .forwarding {
      display: inline-flex;
      align-items: center;
      gap: 4px;
      white-space: nowrap;
    }
  `,
})
export class MessagesHeaderComponent {
  private readonly kept = inject(KeptOnDevice);
  private readonly viewer = inject(Viewer);
  protected readonly panel = inject(RightSidePanelService);
  protected readonly window = inject(WindowService);

  /** Until the numbers are known, the header shows those of last time, and offers no new one. */
  readonly numbers = input.required<readonly ProxyNumber[] | undefined>();
  readonly loading = input.required<boolean>();
  readonly reloading = input.required<boolean>();

  protected readonly isAgentEnabled = agentEnabled(AGENT.flow);
  protected readonly forwarding = signal(this.kept.smsForwardingText());
  protected readonly numberButtons = computed(() => {
    const [guest, pro] = [this.number('guest'), this.number('homekeeper')];
    return [
      {
        type: 'guest',
        shortText: 'Guest',
        number: guest,
        text: guest ? translate('Guest Number: {number}', { number: guest }) : 'Guest Number',
      },
      {
        type: 'pro',
        shortText: 'Pro',
        number: pro,
        text: pro ? translate('Pro Number: {number}', { number: pro }) : 'Pro Number',
      },
    ].filter(({ number }) => number || (this.numbers() && !this.viewer.isMember()));
  });

  constructor() {
    const renew = async () => this.forwarding.set(await this.kept.renewSmsForwardingText());
    void renew();
    onPageShown(() => void renew());
  }

  protected goToAgentPage(): void {
    void this.panel.navigateTo('agent', { ...AGENT }, { only: true });
  }

  private number(type: ProxyNumber['number_type']): string {
    const numbers = this.numbers();
    if (!numbers) return this.kept.number(type);
    return formatSmartNumber(numbers.find(({ number_type }) => number_type === type)?.phone_number ?? '');
  }
}
