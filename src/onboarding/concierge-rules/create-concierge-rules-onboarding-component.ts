import { Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { keepEntered } from '~/core/forms/keep-entered';
import { NewRules } from '~/concierge/shared/rules/new-rules';
import { RuleRowsComponent } from '~/concierge/shared/rules/rule-rows-component';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';
import { POPULAR_RULES } from './popular-rules';

/** Writes the first standing instructions for the concierge. */
@Component({
  selector: 'app-create-concierge-rules-onboarding',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    RuleRowsComponent,
    StepFrameComponent,
    TextComponent,
  ],
  template: `
    <app-step-frame step="createConciergeRules" title="Concierge Rules" titleInPanel="Create Rules">
      <form class="fields" [veskForm]="submission" [alsoChanged]="isWritten()">
        <vesk-text header="Popular Rules" />
        @for (rule of popularRules; track rule) {
          <vesk-card>
            <div class="popular" role="group" [attr.aria-label]="rule">
              <span class="body-inline">{{ rule }}</span>
              <vesk-text class="link" actionBody="Add" (action)="addRule(rule)" />
            </div>
          </vesk-card>
        }
        <vesk-text header="Concierge Rules" />
        <app-rule-rows [rules]="rules" (add)="addRule()" />
        <vesk-button
          class="primary full-width"
          [text]="rules.shown().length > 1 ? 'Save Rules' : 'Save Rule'"
          [action]="saveRule"
        />
      </form>
    </app-step-frame>
  `,
  styles: `
    .popular {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: center;
      gap: 12px;
    }
  `,
})
export class CreateConciergeRulesOnboardingComponent {
  private readonly host = stepHost();
  private readonly util = inject(UtilService);

  protected readonly popularRules = POPULAR_RULES.map((rule) => translate(rule));
  /** As many rules as before a reload. `keepEntered` fills in their texts, as unsaved changes. */
  protected readonly rules = new NewRules(inject(PageParams).get<{ rows: string[] }>('entered')?.rows.length);
  protected readonly isWritten = computed(() => this.rules.shown().some(({ value }) => !!value.trim()));
  private readonly form = new FormGroup({ rows: this.rules.rows });
  protected readonly submission = new Submission(this.form);

  private readonly save = pressAction(async () => {
    await this.rules.save();
    await this.host.finish('createConciergeRules', 'Rules saved succesfully');
  }, 5000);

  protected readonly saveRule = async () => {
    if (this.submission.check()) await this.save();
    else this.util.showWarning('Please fill out all fields');
  };

  constructor() {
    keepEntered(this.form);
  }

  /** Fills the only rule if it is empty, otherwise adds one. */
  protected addRule(text = ''): void {
    const [first] = this.rules.rows.controls;
    this.form.markAsDirty();
    if (this.rules.rows.length === 1 && !first?.value.trim()) first?.setValue(text);
    else this.rules.add(text);
  }
}
