import { Component, inject, signal } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { MarkdownComponent } from '~/ui-kit/layout/markdown/markdown-component';
import { RightSidePanelService } from '../panel/right-side-panel-service';
import type { Question } from './question';

/** How long the answers stay disabled, in ms: nobody has read the text earlier. A press begins the wait anew. */
const READING_MS = 500;
/** A longer wait if the first button is an answer, too: it has the focus, so a second Enter would press it. */
const CHOICE_READING_MS = 1000;

/** A question with its action. `ConfirmService` asks it. */
@Component({
  selector: 'app-confirm-page',
  imports: [
    ButtonComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoaderComponent,
    MarkdownComponent,
    TranslatePipe,
  ],
  templateUrl: './confirm-component.html',
  styleUrls: ['../notice.scss', './confirm-component.scss'],
  host: { '(window:pointerdown)': 'waitForReading()' },
})
export class ConfirmComponent {
  private readonly modal = inject<ModalRef<boolean>>(ModalRef, { optional: true });
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);

  protected readonly question = this.params.all() as Partial<Question>;
  protected readonly bothLeadOn = this.params.get<boolean>('bothLeadOn') ?? false;
  /** The question's texts, or why they could not be read. */
  protected readonly told = signal<{
    body?: string;
    blockNotice?: string;
    checkOut?: string;
    isMissing?: true;
  } | null>(null);
  protected readonly mayAnswer = signal(false);
  protected readonly error = signal('');
  private reading?: ReturnType<typeof setTimeout>;

  protected readonly goBack = () => this.leave(false);
  protected readonly confirm = () => this.run(this.question.confirmAction);
  protected readonly block = () => this.run(this.question.blockAction);

  constructor() {
    if (this.question.reservationDateTime) this.keepAutoSchedule(true);
    this.modal?.allowPressBeside(false);
    void this.tell();
  }

  protected keepAutoSchedule(isKept: boolean): void {
    localStorage.setItem('keepAutomaticBookingOn', String(isKept));
  }

  protected waitForReading(): void {
    if (!this.told() || this.mayAnswer()) return;
    clearTimeout(this.reading);
    const pause = this.bothLeadOn ? CHOICE_READING_MS : READING_MS;
    this.reading = setTimeout(() => {
      this.mayAnswer.set(true);
      this.modal?.allowPressBeside(true);
    }, pause);
  }

  private async tell(): Promise<void> {
    try {
      const { question } = this;
      const [body, blockNotice, checkOut] = await Promise.all([
        question.body,
        question.blockNotice,
        question.reservationDateTime,
      ]);
      this.told.set({ body, blockNotice, checkOut });
    } catch (error) {
      this.told.set({ body: errorMessage(error), isMissing: true });
    }
    this.waitForReading();
  }

  private async run(action?: () => unknown): Promise<void> {
    this.error.set('');
    this.modal?.allowDismissal(false);
    try {
      await action?.();
      await this.leave(true);
    } catch (error) {
      this.error.set(errorMessage(error));
      this.question.onFailure?.(this.error());
    } finally {
      this.modal?.allowDismissal(true);
    }
  }

  private async leave(isDone: boolean): Promise<void> {
    if (this.modal) this.modal.close(isDone);
    else await this.panel.leavePage(this.params);
  }
}
