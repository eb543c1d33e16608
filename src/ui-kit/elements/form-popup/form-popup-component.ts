import type { TemplateRef } from '@angular/core';
import { booleanAttribute, Component, effect, inject, input, output, viewChild } from '@angular/core';
import { FormControl } from '@angular/forms';
import { ModalService } from '~/core/modal/modal-service';
import type { SelectItem } from '~/models/select-item';
import { ButtonComponent } from '../button/button-component';
import { InputComponent } from '../input/input-component';
import { RowComponent } from '../row/row-component';
import { SelectComponent } from '../select/select-component';
import { TextComponent } from '../text/text-component';
import { TextareaComponent } from '../textarea/textarea-component';
import { TemplateModal } from './template-modal';
import { FormDirective } from '~/core/forms/form-directive';

/**
 * Edits a value in a small dialog. The page opens the dialog by `isOpen`, and closes it once `saveAction` has
 * succeeded and on `cancelAction`.
 */
@Component({
  selector: 'vesk-form-popup',
  imports: [
    FormDirective,
    ButtonComponent,
    InputComponent,
    RowComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
  ],
  templateUrl: './form-popup-component.html',
  styles: 'form { padding: 16px; }',
})
export class FormPopupComponent {
  private readonly modals = inject(ModalService);

  readonly isOpen = input(false, { transform: booleanAttribute });
  /** "custom" shows what the page puts inside. */
  readonly formType = input<'input' | 'textarea' | 'select' | 'custom'>('input');
  readonly header = input('');
  readonly descriptionText = input('');
  readonly label = input('');
  readonly icon = input('');
  readonly placeholder = input('');
  readonly items = input<readonly SelectItem<unknown>[]>([]);
  readonly initialValue = input<unknown>('');
  readonly saveText = input('Save');
  readonly cancelText = input('Cancel');
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- the value's type is the page's
  readonly saveAction = input<(value: any) => unknown>();
  readonly cancelAction = output();

  protected readonly control = new FormControl<unknown>('');
  private readonly dialog = viewChild<TemplateRef<unknown>>('dialog');

  protected readonly save = () => this.saveAction()?.(this.control.value);
  protected readonly cancel = () => this.cancelAction.emit();

  constructor() {
    effect(() => {
      if (this.isOpen()) this.control.setValue(this.initialValue() ?? '');
    });
    effect((onCleanup) => {
      const dialog = this.dialog();
      if (!dialog || !this.isOpen()) return;
      const closing = new AbortController();
      onCleanup(() => closing.abort());
      void this.show(dialog, closing.signal);
    });
  }

  private async show(template: TemplateRef<unknown>, closed: AbortSignal): Promise<void> {
    const label = this.header() || this.label();
    await this.modals.open(TemplateModal, { label, params: { template }, width: '420px', closed });
    // Tells the page if the person has closed the dialog.
    if (!closed.aborted) this.cancel();
  }
}
