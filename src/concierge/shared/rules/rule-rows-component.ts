import { booleanAttribute, Component, input, output } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import type { NewRules } from './new-rules';

/** A field for each rule. */
@Component({
  selector: 'app-rule-rows',
  imports: [CardComponent, TextareaComponent, TextComponent],
  template: `
    <vesk-card>
      <div class="fields">
        @for (row of rules().shown(); track row) {
          <div>
            <vesk-textarea
              label="Rule"
              icon="assets/svg/information-circle.svg"
              errorMessage="Please enter the rule."
              [form]="row"
            />
            @if (!$first) {
              <div class="remove">
                <vesk-text class="red" actionBody="Remove" (action)="rules().remove(row)" />
              </div>
            }
          </div>
        }
        @if (canAdd()) {
          <div class="text-center">
            <vesk-text class="link" actionBody="+ Add Another Rule" (action)="add.emit()" />
          </div>
        }
      </div>
    </vesk-card>
  `,
  styles: `
    .remove {
      margin-top: 4px;
      text-align: end;
    }
  `,
})
export class RuleRowsComponent {
  readonly rules = input.required<NewRules>();
  readonly canAdd = input(true, { transform: booleanAttribute });
  readonly add = output();
}
