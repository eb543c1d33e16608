import { Component, computed, inject, input, output, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { AttachmentService, PHOTOS } from '~/booking/services/attachment-service';
import { query } from '~/core/data/query';
import { controlOf } from '~/core/forms/control-of';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { PickCancelled } from '~/core/media/file-picker-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { MessageComponent } from '~/messages/message/message-component';
import type { NoteContent } from '~/models/invoice';
import type { SelectItem } from '~/models/select-item';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { InvoicesService } from '../invoices-service';

type NoteType = 'is_internal' | 'public_reply';

const NOTE_TYPES: SelectItem<NoteType>[] = [
  { viewValue: 'Internal note', value: 'is_internal', icon: 'assets/svg/create-outline.svg' },
  { viewValue: 'Public note', value: 'public_reply', icon: 'assets/svg/arrow-redo-outline.svg' },
];

/** The notes on a bill, and the field for a new one. The page shows a `problem` in its own way. */
@Component({
  selector: 'app-bill-notes',
  imports: [
    FormDirective,
    LoadErrorComponent,
    MessageComponent,
    SelectComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  template: `
    <div class="heading">
      <h2 class="header-inline">{{ 'Bill Notes' | translate }}</h2>
      <vesk-select
        label="Note Type"
        [items]="types"
        [form]="typeField"
        (optionChange)="messageType.set($event)"
      />
    </div>
    <form [veskForm]="submission">
      <vesk-textarea
        errorMessage="Please enter a message to send."
        [label]="isInternal() ? 'Add Internal Note' : 'Add Note'"
        [form]="message"
        [leftIconAction]="sendPhoto"
        [rightIconAction]="sendText"
      />
    </form>
    @if (notes.data(); as all) {
      @for (note of all.slice(0, shownCount()); track $index) {
        <app-message isInvoiceNote [message]="note" />
      } @empty {
        <p class="helper-inline">{{ 'No Bill Notes' | translate }}</p>
      }
      @if (all.length > shownCount()) {
        <button type="button" class="action-body-inline" (click)="showsAll.set(true)">
          {{ 'Show All Notes' | translate }}
        </button>
      }
    } @else {
      <vesk-load-error [query]="notes" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 8px;
      margin-top: 16px;
      padding-top: 16px;
      border-top: 1px solid var(--vesk-border);
    }
    .heading {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
    }
    vesk-select {
      flex: 0 1 180px;
    }
    h2,
    p {
      margin: 0;
    }
    p,
    button {
      justify-self: center;
    }
  `,
})
export class BillNotesComponent {
  private readonly invoices = inject(InvoicesService);
  private readonly attachments = inject(AttachmentService);

  readonly invoiceId = input.required<number>();
  /** The others stand behind "Show All Notes". */
  readonly firstCount = input(Infinity);
  /** Why a note was not sent; empty with each new try. */
  readonly problem = output<string>();

  protected readonly notes = query(() => this.invoices.getInvoiceNotes(this.invoiceId()));
  protected readonly showsAll = signal(false);
  protected readonly shownCount = computed(() => (this.showsAll() ? Infinity : this.firstCount()));

  protected readonly types = NOTE_TYPES;
  protected readonly messageType = signal<NoteType>('public_reply');
  protected readonly typeField = controlOf(this.messageType);
  protected readonly isInternal = computed(() => this.messageType() === 'is_internal');
  protected readonly message = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.pattern(/\S/)],
  });
  protected readonly submission = new Submission(new FormGroup({ message: this.message }));

  protected readonly sendText = async () => {
    if (!this.submission.check()) return;
    if (await this.send(() => ({ type: 'text', text: this.message.value }))) this.submission.reset();
  };

  protected readonly sendPhoto = () =>
    this.send(async () => {
      const { url } = await this.attachments.addAttachment('message', PHOTOS);
      return { type: 'photo', media_url: url };
    });

  @Loading({ bar: true })
  private async send(content: () => NoteContent | Promise<NoteContent>): Promise<boolean> {
    this.problem.emit('');
    try {
      const note = { invoice_id: this.invoiceId(), is_internal: this.isInternal() };
      await this.invoices.createInvoiceNote({ ...note, ...(await content()) });
      // Else the new note might stand behind the link, as if it had not been sent.
      this.showsAll.set(true);
      return true;
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.problem.emit(errorMessage(error));
      return false;
    }
  }
}
