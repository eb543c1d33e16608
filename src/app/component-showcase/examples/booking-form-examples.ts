import { JsonPipe } from '@angular/common';
import { Component, computed, signal } from '@angular/core';
import type { BookingFormTemplate } from '~/booking/services/booking-form-template';
import type { BookingFormAnswer } from '~/booking/services/booking-payloads';
import { DynamicBookingFormComponent } from '~/booking/services/form/dynamic-booking-form-component';
import {
  type EarlierAnswer,
  buildBookingFormData,
  isFormValid,
  mergeFormData,
} from '~/booking/services/form/form-answers';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './booking-form-examples.html' with { loader: 'text' };

const options = (...labels: string[]) => [
  ...labels.map((label) => ({ key: label.toLowerCase(), label, value: label })),
  { key: 'other', label: 'Something else', value: '' },
];

@Component({
  imports: [ButtonComponent, DynamicBookingFormComponent, ExampleComponent, ExampleGroupComponent, JsonPipe],
  templateUrl: './booking-form-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class BookingFormExamples {
  protected readonly forms: BookingFormTemplate[] = [
    {
      id: 1,
      inputs: [
        { id: 1, type: 'text', label: 'Where is it?', is_required: true, data: null },
        {
          id: 2,
          type: 'select',
          label: 'What is wrong?',
          is_required: true,
          data: { options: options('Leak', 'Clog') },
        },
        {
          id: 3,
          type: 'multi_select',
          label: 'What is affected?',
          is_required: true,
          data: { options: options('Sink', 'Tub') },
        },
        { id: 4, type: 'text_area', label: 'Anything more?', is_required: false, data: null },
        { id: 5, type: 'file', label: 'The model plate', is_required: true, data: { type: 'image' } },
        { id: 6, type: 'files', label: 'The damage', is_required: false, data: { type: 'images' } },
      ],
    },
  ];

  private readonly stored = signal<EarlierAnswer[]>([]);
  protected readonly own = signal<BookingFormAnswer[]>([]);
  protected readonly answers = computed(() => mergeFormData(this.forms, this.stored(), this.own()));
  protected readonly submitted = signal(false);
  protected readonly result = computed(() =>
    isFormValid(this.forms, this.answers()) ? buildBookingFormData(this.forms, this.answers()) : null,
  );

  protected readonly check = () => this.submitted.set(true);
  protected readonly refill = () => {
    this.own.set([]);
    this.stored.set([
      { template_input: { id: 1 }, data: { value: 'Upstairs' } },
      { template_input: { id: 2 }, data: { value: { other: 'The pipes knock' } } },
      { template_input: { id: 3 }, data: { value: [{ tub: 'Tub' }] } },
      { template_input: { id: 5 }, data: { value: 'assets/svg/water.svg' } },
    ]);
  };
}
