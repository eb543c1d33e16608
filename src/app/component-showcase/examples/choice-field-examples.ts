import { Component, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import type { SelectItem } from '~/models/select-item';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { CheckboxButtonComponent } from '~/ui-kit/elements/checkbox-button/checkbox-button-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './choice-field-examples.html' with { loader: 'text' };

@Component({
  imports: [
    AutoCompleteComponent,
    CheckboxButtonComponent,
    CheckboxComponent,
    ExampleComponent,
    ExampleGroupComponent,
    RadioButtonComponent,
    RowComponent,
    SelectComponent,
    TextComponent,
    ToggleComponent,
  ],
  templateUrl: './choice-field-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class ChoiceFieldExamples {
  protected readonly showcase = inject(ShowcaseState);

  protected readonly time = new FormControl('10:00');
  protected readonly times: SelectItem<string>[] = Array.from({ length: 24 }, (_, hour) => {
    const time = `${hour}:00`.padStart(5, '0');
    return { value: time, viewValue: time, isRecommended: hour === 11 };
  });

  protected readonly fruits = ['Apple', 'Banana', 'Cherry', 'Date', 'Elderberry'].map((display) => ({
    value: display.toLowerCase(),
    display,
  }));

  protected readonly frequency = new FormControl('once');
  protected readonly frequencies: SelectItem<string>[] = [
    { value: 'once', viewValue: 'Just once' },
    { value: 'weekly', viewValue: 'Weekly', savingsTag: 'Save 15%' },
    { value: 'checkout', viewValue: 'After each check-out', extraText: 'Follows your calendar' },
    { value: 'monthly', viewValue: 'Monthly', savingsTag: 'Save 5%' },
  ];

  protected readonly findAddresses = async (street: string) => {
    await new Promise((done) => setTimeout(done, 300));
    return ['Las Vegas, NV', 'Henderson, NV'].map((city) => ({
      value: `${street}, ${city}`,
      display: `${street}, ${city}`,
    }));
  };

  protected readonly refuse = async () => {
    await new Promise((done) => setTimeout(done, 600));
    throw new Error('This example is never saved.');
  };

  protected logToggle(isOn: boolean): void {
    console.log('Toggle changed:', isOn);
  }

  protected log(isChecked: unknown): void {
    console.log('Checkbox changed:', isChecked);
  }
}
