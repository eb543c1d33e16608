import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { typedOn } from '~/core/forms/typed-on';
import { LoadingStateService } from '~/core/loading/loading-state-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CustomValueAccessor } from '../form-field/custom-value-accessor';
import { ImageComponent } from '../image/image-component';

/** For so many ms after a send, "Speak" ignores presses: the second of a double press was meant for "Send". */
const DOUBLE_PRESS = 500;

/**
 * The box at the foot of a conversation. Once `rightIconAction` has succeeded, the sent text is cleared. If the
 * action fails, it must tell the person itself and throw: then the text stays.
 *
 *     <vesk-message-input [form]="text" [leftIconAction]="attach" [rightIconAction]="send" />
 */
@Component({
  selector: 'vesk-message-input',
  imports: [ImageComponent, TranslatePipe],
  templateUrl: './message-input-component.html',
  styleUrl: './message-input-component.scss',
})
export class MessageInputComponent extends CustomValueAccessor<string> {
  private readonly destroyRef = inject(DestroyRef);
  private readonly loadingState = inject(LoadingStateService);
  private readonly box = viewChild.required<ElementRef<HTMLTextAreaElement>>('box');

  readonly placeholder = input('Send Message');
  /** Shown at the left if there is no left action. */
  readonly icon = input('assets/svg/search.svg');
  readonly leftIcon = input('assets/svg/attach-outline.svg');
  readonly leftIconAction = input<(() => unknown) | null>();
  /** Sends the text. Without this action, a button clears the box. */
  readonly rightIconAction = input<(() => unknown) | null>();
  /** Whether a file is attached, so that no text is needed. */
  readonly hasAttachment = input(false, { transform: booleanAttribute });
  readonly isSendingMessage = input(false, { transform: booleanAttribute });
  /** Whether a running action blocks the whole screen. */
  readonly showLoadingOverlay = input(true, { transform: booleanAttribute });
  /** Whether the send button offers to speak while there is nothing to send. */
  readonly speakMode = input(false, { transform: booleanAttribute });
  readonly isVoiceActive = input(false, { transform: booleanAttribute });
  readonly showBlackButtons = input(false, { transform: booleanAttribute });
  /** Whether the box fills the width of its place. */
  readonly fixedWidth = input(true, { transform: booleanAttribute });

  /** "Speak" or "Stop" was pressed. */
  readonly speakClick = output<void>();
  readonly valueChange = output<string>();

  private readonly isRunning = signal(false);
  private sentAt = -DOUBLE_PRESS;

  protected readonly text = computed(() => this.innerValue() ?? '');
  protected readonly hasContent = computed(() => this.text() !== '' || this.hasAttachment());
  protected readonly rests = computed(() => this.isSendingMessage() || this.isRunning() || this.isDisabled());

  constructor() {
    super();
    afterRenderEffect(() => {
      const box = this.box().nativeElement;
      // Writes only a changed text: writing moves the caret to the end.
      if (box.value !== this.text()) box.value = this.text();
      box.style.height = '';
      if (box.value && box.scrollHeight > box.clientHeight) box.style.height = `${box.scrollHeight}px`;
    });
  }

  focusInput(): void {
    const focused = document.activeElement;
    setTimeout(() => {
      // Leaves the focus in a field that was chosen meanwhile.
      const { activeElement } = document;
      if (activeElement === focused || !(activeElement instanceof HTMLInputElement))
        this.box().nativeElement.focus({ preventScroll: true });
    });
  }

  blurInput(): void {
    this.box().nativeElement.blur();
  }

  clearInput(): void {
    this.onInputChange('');
  }

  protected onInputChange(text: string): void {
    this.value = text;
    this.touch();
    this.valueChange.emit(text);
  }

  protected onEnter(event: Event): void {
    const { isComposing, shiftKey, keyCode } = event as KeyboardEvent;
    // Enter may pick a word of an input method. Safari says so only by the key code 229.
    if (shiftKey || isComposing || keyCode === 229 || !this.rightIconAction() || !this.hasContent()) return;
    // Even while an earlier text is being sent, Enter must not break the line.
    event.preventDefault();
    void this.executeRightIconAction();
  }

  protected async executeRightIconAction(): Promise<void> {
    if (!this.canSend()) return;
    this.sentAt = performance.now();
    const sent = this.text();
    const control = this.followedControl();
    if (!(await this.run(this.rightIconAction()))) return;
    // Clears only the sent draft: the person may have left the page or opened another conversation meanwhile.
    if (control === this.followedControl() && !this.destroyRef.destroyed)
      this.onInputChange(typedOn(sent, this.text()));
    else control?.setValue(typedOn(sent, String(control.value ?? '')));
  }

  protected async executeLeftIconAction(): Promise<void> {
    if (!this.isBusy()) await this.run(this.leftIconAction());
  }

  protected executeSpeakAction(): void {
    if (this.hasContent()) void this.executeRightIconAction();
    else if (!this.rests() && performance.now() - this.sentAt > DOUBLE_PRESS) this.speakClick.emit();
  }

  private isBusy(): boolean {
    return this.rests() || this.loadingState.loading;
  }

  private canSend(): boolean {
    return !!this.rightIconAction() && this.hasContent() && !this.isBusy();
  }

  /** Returns whether the action has succeeded. */
  private async run(action: (() => unknown) | null | undefined): Promise<boolean> {
    if (!action) return false;
    this.isRunning.set(true);
    try {
      await (this.showLoadingOverlay() ? this.loadingState.run(action) : action());
      return true;
    } catch {
      return false;
    } finally {
      this.isRunning.set(false);
    }
  }
}
