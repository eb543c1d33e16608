import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { SingleCreation } from '~/core/data/single-creation';
import { controlOf } from '~/core/forms/control-of';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { typedOn } from '~/core/forms/typed-on';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { AttachmentService, PHOTOS } from '~/core/media/attachment-service';
import { PickCancelled } from '~/core/media/file-picker-service';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { MessageComponent } from '~/messages/shared/message-component';
import type { InvoiceNote, NewInvoiceNote, NoteContent } from '~/models/invoice';
import type { SelectItem } from '~/models/select-item';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { InvoicesService } from '../shared/invoices-service';

type NoteType = 'is_internal' | 'public_reply';

const NOTE_TYPES: SelectItem<NoteType>[] = [
  { viewValue: 'Internal note', value: 'is_internal', icon: 'assets/svg/create-outline.svg' },
  { viewValue: 'Public note', value: 'public_reply', icon: 'assets/svg/arrow-redo-outline.svg' },
];

const noteWords = (note: NewInvoiceNote) => [
  String(note.is_internal),
  note.type === 'text' ? note.text : note.media_url,
];

/**
 * The notes on a bill, and a field for a new note. The page's parameters keep the draft. The page itself shows a
 * `problem`, for example in this component's content, which stands below the field.
 */
@Component({
  selector: 'app-bill-notes',
  imports: [FormDirective, MessageComponent, SelectComponent, TextareaComponent, TranslatePipe],
  template: `
    <div class="heading">
      <h2 class="header-inline">{{ 'Bill Notes' | translate }}</h2>
      <vesk-select
        label="Note Type"
        [items]="types"
        [form]="typeField"
        (optionChange)="params.set({ noteType: $event })"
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
    <ng-content />
    @for (note of notes().slice(0, shownCount()); track $index) {
      <app-message isInvoiceNote [message]="note" (messageImagesLoaded)="showNew()" />
    } @empty {
      <p class="helper-inline">{{ 'No Bill Notes' | translate }}</p>
    }
    @if (notes().length > shownCount()) {
      <button type="button" class="action-body-inline" (click)="showsAll.set(true)">
        {{ 'Show All Notes' | translate }}
      </button>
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
  protected readonly params = inject(PageParams);

  readonly invoiceId = input.required<number>();
  readonly notes = input.required<readonly InvoiceNote[]>();
  /** How many notes are shown until "Show All Notes" is pressed. */
  readonly firstCount = input(Infinity);
  /** Emits why a note was not sent, and an empty text with each new try. */
  readonly problem = output<string>();

  protected readonly showsAll = signal(false);
  protected readonly shownCount = computed(() => (this.showsAll() ? Infinity : this.firstCount()));

  protected readonly types = NOTE_TYPES;
  private readonly messageType = computed(() => this.params.get<NoteType>('noteType') ?? 'public_reply');
  protected readonly typeField = controlOf(this.messageType);
  protected readonly isInternal = computed(() => this.messageType() === 'is_internal');
  protected readonly message = new FormControl('', [Validators.required, CustomValidators.notBlank]);
  protected readonly submission = new Submission(new FormGroup({ message: this.message }));

  protected readonly sendText = async () => {
    if (!this.submission.check()) return;
    const text = this.message.value ?? '';
    if (!(await this.send(() => ({ type: 'text', text })))) return;
    this.submission.hideErrors();
    this.message.reset(typedOn(text, this.message.value ?? ''));
  };

  protected readonly sendPhoto = () =>
    this.send(async () => {
      const { url } = await this.attachments.addAttachment('message', PHOTOS);
      return { type: 'photo', media_url: url };
    });

  private readonly creation = new SingleCreation(
    () => this.invoices.getInvoiceNotes(this.invoiceId()),
    noteWords,
  );

  private readonly shown = viewChildren<unknown, ElementRef<HTMLElement>>(MessageComponent, {
    read: ElementRef,
  });
  /** The number of notes before the person sent one. */
  private readonly earlierCount = signal(Infinity);

  constructor() {
    effect(() => this.showNew());
    keepEntered(this.submission.form);
  }

  /** Scrolls to a new note, which stands last. */
  protected showNew(): void {
    if (this.shown().length > this.earlierCount())
      this.shown().at(-1)?.nativeElement.scrollIntoView({ block: 'nearest' });
  }

  @Loading({ bar: true })
  private async send(content: () => NoteContent | Promise<NoteContent>): Promise<boolean> {
    this.problem.emit('');
    try {
      const about = { invoice_id: this.invoiceId(), is_internal: this.isInternal() };
      const note = { ...about, ...(await content()) };
      this.earlierCount.set(this.notes().length);
      await this.creation.save(noteWords(note), { create: () => this.invoices.createInvoiceNote(note) });
      // Shows all notes: otherwise the new note might hide behind the link.
      this.showsAll.set(true);
      return true;
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.problem.emit(errorMessage(error));
      return false;
    }
  }
}
