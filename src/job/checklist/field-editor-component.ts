import { Component, type OnInit, computed, input, output, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { choicesOf, tickedChoices, valueText } from '~/checklists/shared/job-to-dos';
import { FormDirective } from '~/core/forms/form-directive';
import type { ToDoOption } from '~/models/job-to-do-room';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';

/** Corrects the value of a to-do's field, with an editor for its kind. */
@Component({
  selector: 'app-field-editor',
  imports: [
    ButtonComponent,
    CheckboxComponent,
    FormDirective,
    InputComponent,
    RadioButtonComponent,
    TextComponent,
    TextareaComponent,
  ],
  template: `
    <form veskForm>
      @switch (editor()) {
        @case ('text') {
          <vesk-textarea label="Enter value" icon="assets/svg/document-text.svg" [form]="value" />
        }
        @case ('one') {
          <vesk-radio-button [items]="choices()" [form]="value" />
        }
        @case ('several') {
          <div>
            @for (choice of choices(); track $index) {
              <vesk-checkbox
                [label]="choice.value"
                [checked]="ticked().includes(choice.value)"
                (checkedChange)="onCheckboxChange(choice.value, !!$event)"
              />
            }
          </div>
        }
        @case ('number') {
          <vesk-input
            label="Enter value"
            icon="assets/svg/cube.svg"
            inputMode="numeric"
            mask="number"
            [form]="value"
          />
        }
      }
      <div class="controls">
        <vesk-text class="link" body="Cancel" (action)="cancelled.emit()" />
        <vesk-button class="primary" smallText text="Save" [action]="submit" />
      </div>
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: 12px;
      padding-block: 8px;
    }

    .controls {
      display: flex;
      align-items: center;
      justify-content: flex-end;
      gap: 20px;
    }
  `,
})
export class FieldEditorComponent implements OnInit {
  readonly option = input.required<ToDoOption>();
  readonly save = input.required<(value: string) => Promise<void>>();
  readonly cancelled = output();

  protected readonly value = new FormControl<string | null>('');
  protected readonly ticked = signal<string[]>([]);
  protected readonly choices = computed(() =>
    choicesOf(this.option()).map((choice) => ({ value: choice, viewValue: choice, isName: true })),
  );
  // Not translated: the kinds of fields, by the back end's names.
  protected readonly editor = computed(() => {
    const { name } = this.option();
    if (name === 'Text Area') return 'text';
    if (name === 'Select') return 'one';
    if (name.includes('Checkbox')) return 'several';
    return name === 'Count' || name === 'Take Inventory' ? 'number' : null;
  });

  protected readonly submit = () => this.save()(String(this.value.value ?? ''));

  ngOnInit(): void {
    this.value.setValue(valueText(this.option()));
    this.ticked.set(tickedChoices(this.option()));
  }

  protected onCheckboxChange(changed: string, isTicked: boolean): void {
    this.ticked.update((ticked) =>
      choicesOf(this.option()).filter((choice) => (choice === changed ? isTicked : ticked.includes(choice))),
    );
    this.value.setValue(this.ticked().join(', '));
  }
}
