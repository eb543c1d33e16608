import { Injectable, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import { LoadingStateService } from '~/core/loading/loading-state-service';
import type { SelectItem } from '~/models/select-item';

import { SAMPLE_PICTURES } from './sample-picture';

const delay = (time: number) => new Promise<void>((done) => setTimeout(done, time));

/** The state that the examples share. Some fields have the same control: text typed in one shows in all. */
@Injectable()
export class ShowcaseState {
  private readonly loadingState = inject(LoadingStateService);

  readonly inputForm = new FormGroup({
    textInput: new FormControl('', Validators.required),
    emailInput: new FormControl('', CustomValidators.validateEmail),
    phoneInput: new FormControl(''),
    currencyInput: new FormControl(''),
    passwordInput: new FormControl(''),
  });
  readonly selectForm = new FormGroup({
    singleSelect: new FormControl(''),
    multiSelect: new FormControl<string[]>([]),
  });
  readonly radioForm = new FormGroup({ radioGroup: new FormControl('option1') });
  readonly dateForm = new FormGroup({ datePicker: new FormControl('') });
  readonly textareaForm = new FormGroup({ message: new FormControl('') });

  readonly selectOptions: SelectItem<string>[] = [1, 2, 3, 4, 5].map((number) => ({
    value: `option${number}`,
    viewValue: `Option ${number}`,
  }));

  readonly samplePictures = SAMPLE_PICTURES;

  readonly steps = ['Basic Information', 'Contact Details', 'Preferences', 'Review & Submit'];
  readonly currentStep = signal(0);

  /** Returns at once; the application stays busy for two more seconds. */
  readonly handleButtonClick = () => {
    console.log('Button clicked!');
    void this.loadingState.run(() => delay(2000));
  };

  readonly handleAsyncAction = async () => {
    console.log('Async action started');
    await delay(3000);
    console.log('Async action completed');
  };

  readonly previousStep = () => this.currentStep.update((step) => Math.max(step - 1, 0));
  readonly nextStep = () => this.currentStep.update((step) => Math.min(step + 1, this.steps.length - 1));

  readonly handleSelectChange = (value: unknown) => console.log('Select changed:', value);
  readonly handleRadioChange = (event: unknown) => console.log('Radio changed:', event);
  readonly handleDateChange = (date: unknown) => console.log('Date changed:', date);
}
