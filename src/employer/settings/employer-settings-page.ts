import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SlowPress } from '~/core/util/slow-press';
import { IntegrationsService } from '~/integrations/shared/integrations-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { EMPLOYER_DASHBOARD } from '../shared/dashboard-path';
import { EmployerIntegrationsProvider } from './employer-integrations-provider';
import { HrLinkWidget } from './hr-link-widget';

const INTEGRATION_ADDED = {
  header: 'Integration Added',
  body: 'It may take up to 5 minutes before employees appear in your dashboard. Please reach out to your success representative with any questions.',
  buttonText: 'Ok',
  buttonRoute: EMPLOYER_DASHBOARD,
} satisfies SuccessPageParams;

/** Lists the company's linked HR systems, and lets the owner link another. */
@Component({
  selector: 'app-employer-settings-page',
  imports: [
    BottomNavComponent,
    CardComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    PlaceholderCardsComponent,
    ScrollWrapperComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './employer-settings-page.html',
  styleUrl: '../employer-page.scss',
})
export class EmployerSettingsPage {
  private readonly navCtrl = inject(CustomNavController);
  private readonly role = inject(Viewer).role;
  private readonly integrationsService = inject(IntegrationsService);
  private readonly employerIntegrationsProvider = inject(EmployerIntegrationsProvider);
  private readonly widget = inject(HrLinkWidget);

  protected readonly integrations = query(() => this.integrationsService.integrations);
  protected readonly isOwner = computed(() => this.role() === 'owner');
  protected readonly error = signal('');
  private readonly press = new SlowPress(this.error);

  constructor() {
    // Sends all but the owner to the dashboard, once the role is known.
    effect(() => {
      if (this.role() && !this.isOwner()) untracked(() => void this.navCtrl.navigateRoot(EMPLOYER_DASHBOARD));
    });
  }

  protected showMergeWidget(): Promise<void> {
    return this.press.run(async () => {
      const { link_token } = await this.employerIntegrationsProvider.getMergeLinkToken();
      await this.widget.open(link_token, (publicToken) => void this.onSelectedIntegration(publicToken));
    });
  }

  @Loading({ bar: true })
  private async onSelectedIntegration(publicToken: string): Promise<void> {
    try {
      await this.employerIntegrationsProvider.createMergeIntegration(publicToken);
    } catch (error) {
      return this.error.set(errorMessage(error));
    }
    await this.navCtrl.navigateForward('success', INTEGRATION_ADDED);
  }
}
