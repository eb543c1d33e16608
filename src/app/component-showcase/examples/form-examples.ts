import { JsonPipe } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import type { SelectItem } from '~/models/select-item';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { FieldPairComponent } from '~/ui-kit/elements/field-pair/field-pair-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './form-examples.html' with { loader: 'text' };
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';

const named = (...names: string[]): SelectItem<string>[] =>
  names.map((name) => ({ value: name.toLowerCase().replaceAll(' ', '-'), viewValue: name }));

@Component({
  imports: [
    FormDirective,
    AutoCompleteComponent,
    ButtonComponent,
    CheckboxComponent,
    DatepickerComponent,
    ExampleComponent,
    ExampleGroupComponent,
    FieldPairComponent,
    FilterComponent,
    HeaderSelectComponent,
    InputComponent,
    InputInternationalPhoneComponent,
    JsonPipe,
    RadioButtonComponent,
    ReactiveFormsModule,
    SelectComponent,
    TextareaComponent,
  ],
  templateUrl: './form-examples.html',
  styleUrl: './form-examples.scss',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class FormExamples {
  protected readonly showcase = inject(ShowcaseState);
  protected readonly textInput = this.showcase.inputForm.controls.textInput;

  protected readonly properties = named(
    'Lakeside Loft',
    'Palm Court 4B',
    'Canyon House',
    'Old Town Studio',
    'Desert Oasis',
    'Midtown Two',
  );
  protected readonly rooms = named('Kitchen', 'Bathroom', 'Bedroom');
  protected readonly priorities = named('Low', 'High');
  protected readonly services = ['Cleaning', 'Deep clean', 'Handyman'].map((name) => ({
    value: name,
    display: name,
  }));

  protected readonly job = new FormGroup({
    title: new FormControl('', Validators.required),
    property: new FormControl('', Validators.required),
    rooms: new FormControl<string[]>([]),
    day: new FormControl<Date | string | null>(null, Validators.required),
    service: new FormControl(''),
    price: new FormControl(''),
    hours: new FormControl<number | null>(null),
    contact: new FormControl('', Validators.required),
    priority: new FormControl('low'),
    tellGuests: new FormControl(false),
    note: new FormControl(''),
  });
  protected readonly submission = new Submission(this.job);
  protected readonly book = this.submission.action((changes) => console.log('Job booked:', changes));

  protected readonly chats = signal<SelectItem<string>[]>([
    { value: '1', viewValue: 'Which jobs are open?', metadata: 'Today' },
    { value: '2', viewValue: 'Restock the loft', metadata: 'Oct 12' },
  ]);
  protected readonly chat = signal('1');
  protected readonly isRenaming = signal(false);
  protected readonly title = signal('');

  /** Fills the form: its fields show the new values at once. */
  protected readonly load = async () => {
    await new Promise((done) => setTimeout(done, 300));
    this.job.setValue({
      title: 'After check-out',
      property: 'canyon-house',
      rooms: ['kitchen', 'bedroom'],
      day: '2027-03-05',
      service: 'Deep clean',
      price: '$120.00',
      hours: 3,
      contact: '+442079460123',
      priority: 'high',
      tellGuests: true,
      note: 'The keys are in the box.\nThe code is 1234.',
    });
  };

  protected rename(chat: SelectItem<string>): void {
    this.chat.set(chat.value);
    this.title.set(chat.viewValue);
    this.isRenaming.set(true);
  }

  protected saveTitle(): void {
    this.chats.update((chats) =>
      chats.map((chat) => (chat.value === this.chat() ? { ...chat, viewValue: this.title() } : chat)),
    );
    this.isRenaming.set(false);
  }
}
