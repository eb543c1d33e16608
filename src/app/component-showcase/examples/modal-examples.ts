import { Component, signal } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { FormPopupComponent } from '~/ui-kit/elements/form-popup/form-popup-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './modal-examples.html' with { loader: 'text' };

@Component({
  imports: [ButtonComponent, ExampleComponent, ExampleGroupComponent, FormPopupComponent],
  templateUrl: './modal-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class ModalExamples {
  protected readonly showModal = signal(false);
  protected readonly note = signal('');

  protected readonly openModal = () => this.showModal.set(true);
  protected readonly closeModal = () => this.showModal.set(false);
  protected readonly save = (note: string) => {
    this.note.set(note);
    this.closeModal();
  };
}
