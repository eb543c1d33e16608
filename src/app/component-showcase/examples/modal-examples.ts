import { Component, inject, signal } from '@angular/core';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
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
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly showModal = signal(false);
  protected readonly note = signal('');

  protected readonly openModal = () => this.showModal.set(true);
  protected readonly closeModal = () => this.showModal.set(false);
  protected readonly save = (note: string) => {
    this.note.set(note);
    this.closeModal();
  };

  protected readonly deleteRoom = () =>
    this.confirmService.confirm({
      title: 'Delete Room?',
      body: 'Its to-dos and photos go with it. You cannot undo this action.',
      confirmText: 'Delete',
      isDestructive: true,
      confirmAction: () => undefined,
    });
  protected readonly payInvoice = () =>
    this.panel.navigateTo('success', {
      header: 'Invoice Paid',
      buttonText: 'Ok',
      buttonRoute: 'component-showcase',
    });
}
