import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { MaintenanceSuggestion } from '~/models/maintenance-suggestion';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { dueDayText, urgencyOf } from '../shared/task-words';
import { MaintenanceSuggestionsService } from './maintenance-suggestions-service';

/** A suggestion, to accept as a task or a plan, or to reject. Parameter: `suggestionId`. */
@Component({
  selector: 'app-suggestion',
  imports: [
    AlertComponent,
    ButtonComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoadErrorComponent,
    ScrollWrapperComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './suggestion-page.html',
  styleUrl: './suggestion-page.scss',
})
export class SuggestionPage {
  private readonly params = inject(PageParams);
  private readonly maintenanceSuggestionsService = inject(MaintenanceSuggestionsService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly panel = inject(RightSidePanelService);
  protected readonly util = inject(UtilService);

  private readonly id = Number(this.params.get('suggestionId'));
  protected readonly suggestions = query(() => this.maintenanceSuggestionsService.maintenanceSuggestions);
  private readonly listed = computed(() => this.suggestions.data()?.find(({ id }) => id === this.id));
  /** Keeps the suggestion in sight while the page closes. */
  protected readonly suggestion = linkedSignal<
    MaintenanceSuggestion | undefined,
    MaintenanceSuggestion | undefined
  >({
    source: this.listed,
    computation: (listed, shown) => listed ?? shown?.value,
  });
  protected readonly urgency = computed(() => urgencyOf(this.suggestion()?.urgency) ?? urgencyOf('normal'));
  protected readonly dueDay = computed(() => dueDayText(this.suggestion()?.due_date));
  protected readonly errorMessage = signal('');
  private readonly isAnswering = signal(false);

  constructor() {
    effect(() => {
      const isGone = this.suggestions.data() && !this.suggestions.fetching() && !this.listed();
      if (isGone && !this.isAnswering() && !this.errorMessage()) untracked(() => void this.closePage());
    });
  }

  protected readonly acceptOneTime = () =>
    this.answer(() => this.maintenanceSuggestionsService.acceptSuggestion(this.id, 'one_time'));

  protected readonly acceptRecurring = () =>
    this.answer(async () => {
      await this.maintenanceSuggestionsService.acceptSuggestion(this.id, 'recurring');
      void this.onboarding.markGoalAsCompleted('addRecurringMaintenance');
    });

  protected rejectSuggestion(): Promise<void> {
    return this.answer(() => this.maintenanceSuggestionsService.rejectSuggestion(this.id));
  }

  private async answer(send: () => Promise<void>): Promise<void> {
    if (this.isAnswering()) return;
    this.isAnswering.set(true);
    this.errorMessage.set('');
    try {
      await send();
    } catch (error) {
      this.errorMessage.set(errorMessage(error));
      this.isAnswering.set(false);
      return;
    }
    await this.closePage();
  }

  private closePage(): Promise<void> {
    return this.panel.leavePage(this.params, { backPage: 'maintenance' });
  }
}
