import { Component, inject, input, model, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import {
  BACKGROUND_CHECKS,
  BUDGETS,
  COMPLIANCE,
  type Criteria,
  EQUIPMENT,
  type Gender,
  GENDERS,
  HANDLINGS,
  LIABILITIES,
  RATINGS,
  REVIEW_COUNTS,
  SOURCES,
  YEARS,
} from './criteria';

type ListKey = 'sources' | 'equipmentOptions' | 'complianceOptions';

/** The controls of the criteria. The gender preference is among them, but belongs to the account; null means none. */
@Component({
  selector: 'app-criteria-cards',
  imports: [
    CardComponent,
    CheckboxComponent,
    ForAdminsComponent,
    FormsModule,
    InputComponent,
    RadioButtonComponent,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './criteria-cards-component.html',
  styleUrl: './find-new-pro.scss',
  host: { class: 'fields' },
})
export class CriteriaCardsComponent {
  readonly criteria = input.required<Criteria>();
  /** Emits only what was changed. */
  readonly criteriaChange = output<Partial<Criteria>>();
  readonly gender = model.required<Gender | null>();

  protected readonly isAdmin = inject(Viewer).isAdmin;
  protected readonly options = {
    budgets: BUDGETS,
    ratings: RATINGS,
    reviewCounts: REVIEW_COUNTS,
    years: YEARS,
    sources: SOURCES,
    compliance: COMPLIANCE,
    liabilities: LIABILITIES,
    backgroundChecks: BACKGROUND_CHECKS,
    equipment: EQUIPMENT,
    genders: GENDERS,
    handlings: HANDLINGS,
  };

  /** The choice that returns when the preference is ticked again. */
  private lastGender: Gender = 'male';

  protected requireGender(isRequired: boolean): void {
    this.lastGender = this.gender() ?? this.lastGender;
    this.gender.set(isRequired ? this.lastGender : null);
  }

  protected change(change: Partial<Criteria>): void {
    this.criteriaChange.emit(change);
  }

  protected tick(key: ListKey, value: string, isTicked: boolean): void {
    const others = this.criteria()[key].filter((other) => other !== value);
    this.change({ [key]: isTicked ? [...others, value] : others });
  }

  protected describe(option: string, text: string): void {
    this.change({ details: { ...this.criteria().details, [option]: text } });
  }
}
