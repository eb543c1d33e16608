import { Component, inject, linkedSignal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { ConciergeRule } from '~/models/concierge-item';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import { ConciergeApiService } from '../shared/concierge-api-service';
import { NewRules, type RuleRow } from '../shared/rules/new-rules';
import { RuleRowsComponent } from '../shared/rules/rule-rows-component';

/** Adds any number of rules. With `ruleId` it changes or deletes a rule. `cameFromOnboarding` offers popular rules. */
@Component({
  selector: 'app-concierge-rule-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    PillButtonComponent,
    RuleRowsComponent,
    TextComponent,
  ],
  templateUrl: './concierge-rule-page.html',
  styles: `
    .chips {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
  `,
})
export class ConciergeRulePage {
  private readonly params = inject(PageParams);
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);

  protected readonly ruleId = this.params.get<number>('ruleId');
  protected readonly cameFromOnboarding = this.params.get<boolean>('cameFromOnboarding') === true;
  protected readonly popularRules = [1, 2, 3, 4, 5, 6].map((number) =>
    translate('Rule {number}', { number }),
  );

  protected readonly rules = query(() => (this.ruleId ? this.conciergeApi.getRules() : null));
  /** Keeps a deleted rule on the screen until the page closes. */
  protected readonly rule = linkedSignal({
    source: this.rules.data,
    computation: (rules, previous?: { value?: ConciergeRule }): ConciergeRule | undefined =>
      rules?.find(({ id }) => id === this.ruleId) ?? previous?.value,
  });

  /** To edit a rule, one row. For new rules, one row or as many as before a reload. */
  protected readonly newRules = new NewRules(this.params.get<{ rows?: string[] }>('entered')?.rows?.length);
  protected readonly submission = new Submission(new FormGroup({ rows: this.newRules.rows }), () => {
    const rule = this.rule();
    return rule && { rows: [rule.description] };
  });

  constructor() {
    keepEntered(this.submission.form, () => this.submission.changes());
  }

  protected readonly saveRule = async () => {
    if (!this.submission.check()) return this.util.showWarning('Please fill out all fields');
    try {
      await (this.ruleId ? this.updateRule(this.ruleId) : this.saveMultipleRules());
    } catch (error) {
      this.submission.error.set(errorMessage(error));
      if (!this.ruleId) this.util.showError(errorMessage(error));
      return;
    }
    this.submission.form.markAsPristine();
    await this.goToRulesPage();
  };

  protected addRule(text = ''): void {
    this.submission.hideErrors();
    this.newRules.add(text);
  }

  protected rowWith(text: string): RuleRow | undefined {
    return this.newRules.rows.controls.find(({ value }) => value === text);
  }

  protected togglePopularRule(text: string): void {
    const row = this.rowWith(text);
    if (row) this.newRules.remove(row);
    else this.addRule(text);
  }

  protected async deleteRule(id: number): Promise<void> {
    const isDeleted = await this.confirmService.confirm({
      title: 'Delete Rule?',
      backText: 'Go Back',
      confirmText: 'Remove',
      isDestructive: true,
      confirmAction: () => this.conciergeApi.deleteRule(id),
      onFailure: (message) => this.submission.error.set(message),
    });
    if (!isDeleted) return;
    this.util.showSuccess('Rule deleted');
    await this.goToRulesPage();
  }

  private async updateRule(id: number): Promise<void> {
    await this.conciergeApi.updateRule(id, this.newRules.rows.at(0).value);
    this.util.showSuccess('Rule updated');
  }

  private async saveMultipleRules(): Promise<void> {
    await this.newRules.save();
    this.util.showSuccess('Rules added');
    if (this.cameFromOnboarding) await this.onboarding.markGoalAsCompleted('createConciergeRules');
  }

  private goToRulesPage(): Promise<void> {
    return this.panel.returnTo(this.params, 'concierge-rules', { title: 'Rules' });
  }
}
