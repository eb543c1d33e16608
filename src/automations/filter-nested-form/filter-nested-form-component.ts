import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  untracked,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { emptyRule, fieldsOf, type RuleField, ruleHeader, withOperator } from '../conditions';
import type { FilterGroup, FilterOperator, FilterRule } from '../workflow-catalogue';
import { RuleFieldComponent } from './rule-field-component';

/** A rule with the fields that its row shows. */
interface Row {
  id: number;
  rule: FilterRule;
  fields: RuleField[];
}

/** Builds a condition of rule groups, one of which must be true. Rules that nobody changes come back as they were. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name by which the workflow screens know it
  selector: 'filter-nested-form',
  imports: [AlertComponent, ImageComponent, RuleFieldComponent, SmallButtonComponent, TranslatePipe],
  templateUrl: './filter-nested-form-component.html',
  styleUrl: './filter-nested-form-component.scss',
})
export class FilterNestedFormComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /** What a rule can compare: titles and placeholders. */
  readonly outputs = input.required<readonly SelectItem<string>[]>();
  readonly inputOptions = input.required<readonly FilterOperator[]>();
  /** Without groups, the form starts with one empty rule. */
  readonly filterGroups = input<readonly FilterGroup[]>();
  /** The whole condition, after each change that the person makes. */
  readonly formValues = output<FilterGroup[]>();

  private rowsMade = 0;
  /** If another trigger changes a rule, its row stays, unless the operator differs. */
  protected readonly groups = linkedSignal<readonly FilterGroup[] | undefined, Row[][]>({
    source: this.filterGroups,
    computation: (groups = [[emptyRule()]], previous) =>
      groups.map((group, groupIndex) =>
        group.map((rule, index) => {
          const row = previous?.value[groupIndex]?.[index];
          const isSameKind = row && row.rule.operator === rule.operator;
          return isSameKind ? { ...row, rule } : untracked(() => this.rowOf(rule));
        }),
      ),
  });
  protected readonly chips = computed(() =>
    this.outputs().map(({ viewValue, value }) => ({ text: viewValue, value })),
  );
  private readonly conditions = computed(() =>
    this.inputOptions().map((operator) => ({
      viewValue: operator.operator_label,
      value: operator.operator_key,
    })),
  );
  protected readonly ruleHeader = ruleHeader;

  /** The choices of the two basic lists. All other fields have their own. */
  protected itemsOf({ key }: RuleField): readonly SelectItem[] | undefined {
    if (key === 'left_value') return this.outputs();
    return key === 'operator' ? this.conditions() : undefined;
  }

  protected addNestedForm(): void {
    this.change([...this.groups(), [this.rowOf(emptyRule())]]);
    this.startInLastRule(this.groups().length - 1);
  }

  protected addNestedField(groupIndex: number): void {
    this.change(
      this.groups().map((rows, at) => (at === groupIndex ? [...rows, this.rowOf(emptyRule())] : rows)),
    );
    this.startInLastRule(groupIndex);
  }

  protected removeForm(groupIndex: number): void {
    this.change(this.groups().toSpliced(groupIndex, 1));
  }

  protected removeField(id: number): void {
    this.change(this.groups().map((rows) => rows.filter((row) => row.id !== id)));
  }

  protected write(id: number, key: string, value: unknown): void {
    const written = (row: Row): Row => {
      const operator = key === 'operator' && this.operatorOf(value);
      if (!operator) return { ...row, rule: { ...row.rule, [key]: value } };
      const rule = withOperator(row.rule, this.operatorOf(row.rule.operator), operator);
      return { id, rule, fields: fieldsOf(operator) };
    };
    this.change(this.groups().map((rows) => rows.map((row) => (row.id === id ? written(row) : row))));
  }

  /** Focuses the new rule, since it pushes the pressed button out of sight. */
  private startInLastRule(groupIndex: number): void {
    const start = () => {
      const group = this.host.querySelectorAll('vesk-alert')[groupIndex];
      group?.querySelector<HTMLElement>('.rule:last-of-type mat-select')?.focus();
    };
    afterNextRender(start, { injector: this.injector });
  }

  private change(groups: Row[][]): void {
    this.groups.set(groups);
    this.formValues.emit(groups.map((rows) => rows.map(({ rule }) => rule)));
  }

  private rowOf(rule: FilterRule): Row {
    return { id: ++this.rowsMade, rule, fields: fieldsOf(this.operatorOf(rule.operator)) };
  }

  private operatorOf(key: unknown): FilterOperator | undefined {
    return this.inputOptions().find(({ operator_key }) => operator_key === key);
  }
}
