import { Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { isDeclined } from '~/booking/shared/sending/booking-failures';
import { query } from '~/core/data/query';
import { Steps } from '~/core/data/steps';
import { environment } from '~/core/environment/environment';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { Handover } from '~/core/storage/handover';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { CardFieldComponent } from '~/payments/shared/card-field/card-field-component';
import { CardService } from '~/payments/shared/card-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { ClientService } from '../shared/client-service';
import { type AutopilotPendingAction, ENABLE_AUTOPILOT } from '../shared/autopilot/pending-action';
import { type Ending, PendingActions } from './pending-actions';
import { type AutopilotCardState, SavedCardNote } from './saved-card-note';

const ACTION_FAILED = 'An error occurred while completing the action';

/** Explains the plan, takes a card, and then carries out the action that waited. Values: `EnableAutopilotParams`. */
@Component({
  selector: 'app-enable-autopilot-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CardFieldComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    LoaderComponent,
    PageComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './enable-autopilot-page.html',
  styles: `
    p {
      margin: 4px 0 0;
    }
    .saved {
      display: flex;
      align-items: center;
      gap: 8px;
    }
    .saved-card::first-letter {
      text-transform: uppercase;
    }
    .no-charge {
      font-weight: 600;
      text-align: center;
    }
  `,
})
export class EnableAutopilotPage {
  private readonly params = inject(PageParams);
  private readonly cards = inject(CardService);
  private readonly client = inject(ClientService);
  private readonly note = inject(SavedCardNote);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly life = inject(DestroyRef);
  private readonly actions = new PendingActions();
  private readonly steps = new Steps();

  private readonly cardField = viewChild.required(CardFieldComponent);

  /** The card saved on this page, now or earlier. Null: none. Undefined: not yet known. */
  protected readonly savedCard = signal<AutopilotCardState | null | undefined>(undefined);
  protected readonly settings = query(() => this.client.settings);
  protected readonly isAddingCard = signal(false);
  protected readonly error = signal('');
  protected readonly webSite = environment.web_site;

  protected readonly goLive = async () => {
    this.isAddingCard.set(true);
    this.error.set('');
    try {
      if (!this.savedCard()) await this.saveCard();
      const action = this.params.get<AutopilotPendingAction>('pendingAction');
      await (action ? this.carryOut(action) : this.finish());
    } catch (error) {
      this.error.set(errorMessage(error, 'An error occurred'));
    } finally {
      this.isAddingCard.set(false);
    }
  };

  constructor() {
    // Takes the action out of `Handover`, so that an abandoned action never runs on a later visit.
    const left = inject(Handover).take<AutopilotPendingAction>(ENABLE_AUTOPILOT);
    if (this.params.get('bringsAction')) this.params.set({ bringsAction: undefined, pendingAction: left });
    this.note.read().then(
      (note) => this.savedCard.set(note),
      () => this.savedCard.set(null),
    );
  }

  protected openPricingPage(): void {
    void this.util.openUrl(`${this.webSite}/pricing`);
  }

  protected scheduleCall(): void {
    void this.util.openUrl(`${this.webSite}/demo`);
  }

  private async saveCard(): Promise<void> {
    const token = await this.cardField().createToken();
    const { brand, last4 } = token;
    await this.steps.run('card', () => this.cards.saveCard({ token, primary_payment_method: true }));
    const card = {
      cardAdded: true,
      cardBrand: brand || translate('Card'),
      cardLast4: last4 || '****',
    } as const;
    this.savedCard.set(card);
    await this.note.write(card);
  }

  private async finish(): Promise<void> {
    await this.note.drop();
    this.util.showSuccess('Card saved.', 5000);
    await this.panel.leavePage(this.params, { backPage: 'overview' });
  }

  private async carryOut(action: AutopilotPendingAction): Promise<void> {
    if (!this.actions.knows(action)) {
      this.params.set({ pendingAction: undefined });
      return this.error.set(ACTION_FAILED);
    }
    let ending: Ending;
    try {
      ending = await this.actions.executePendingAction(action);
    } catch (error) {
      if (isDeclined(error)) await this.askForAnotherCard();
      const reason =
        action.type === 'job-request'
          ? this.actions.booking.explain(error)
          : errorMessage(error, ACTION_FAILED);
      return this.life.destroyed ? this.util.showError(reason) : this.error.set(reason);
    }
    this.params.set({ pendingAction: undefined });
    await this.note.drop();
    this.util.showSuccess(ending.successMessage, 5000);
    if (!this.life.destroyed) await this.goOn(ending.successRoute);
  }

  private async askForAnotherCard(): Promise<void> {
    this.steps.forget('card');
    this.savedCard.set(null);
    await this.note.drop();
  }

  private async goOn(route: string | undefined): Promise<void> {
    if (!route) {
      const values = { ...this.actions.booking.share() };
      return this.panel.leavePage(this.params, { backPage: 'select-category', values });
    }
    if (!this.inPanel()) return void (await this.navCtrl.navigateRoot(route));
    this.panel.closeRightSidePanel();
    await this.navCtrl.navigateForward(route);
  }
}
