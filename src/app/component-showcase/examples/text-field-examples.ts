import { Component, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { UtilService } from '~/core/util/util-service';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { MessageInputComponent } from '~/ui-kit/elements/message-input/message-input-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './text-field-examples.html' with { loader: 'text' };

@Component({
  imports: [
    ExampleComponent,
    ExampleGroupComponent,
    InputComponent,
    InputInternationalPhoneComponent,
    MessageInputComponent,
    TextareaComponent,
  ],
  templateUrl: './text-field-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class TextFieldExamples {
  private readonly showcase = inject(ShowcaseState);
  private readonly util = inject(UtilService);

  protected readonly form = this.showcase.inputForm;
  protected readonly message = this.showcase.textareaForm.controls.message;
  protected readonly guests = new FormControl(2);
  protected readonly address = new FormControl('lakeside-loft');
  protected readonly mobile = new FormControl('+15551234567');
  protected readonly chat = new FormControl('');
  protected readonly isSpeaking = signal(false);

  protected readonly copy = () => this.util.copyToClipBoard(`${this.address.value}.example.com`);
  protected readonly attach = () => console.log('Attach pressed');
  protected readonly send = () => this.message.reset('');
  protected readonly sendChat = () => console.log('Sent:', this.chat.value);
}
