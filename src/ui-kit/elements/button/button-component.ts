import {
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { LoadingStateService } from '~/core/loading/loading-state-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '../image/image-component';

/**
 * Runs an action: `<vesk-button class="primary" text="Save" [action]="save" />`, where `save` is an arrow function of
 * the page. While the action runs, no other button starts anything, unless the action runs `inBackground`. A failure is
 * shown as a toast.
 * Classes: "primary" (only one on a screen), with "destructive" if the action ends or deletes something, "secondary",
 * "full-width", "no-padding".
 */
@Component({
  selector: 'vesk-button',
  imports: [ImageComponent, TranslatePipe],
  templateUrl: './button-component.html',
  styleUrl: './button-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ButtonComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly loadingState = inject(LoadingStateService);
  private readonly util = inject(UtilService);

  readonly text = input<string | null>();
  /** An icon before the text. */
  readonly image = input<string | null>();
  readonly imageWidth = input<string>();
  readonly type = input<'submit' | 'button' | 'reset'>('submit');
  /** The id of the form to send, if the button stands outside it. */
  readonly sends = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly action = input<() => unknown>();
  readonly smallText = input(false, { transform: booleanAttribute });
  readonly smallBody = input(false, { transform: booleanAttribute });
  /** Keeps the usual look while the application is busy, though the button starts nothing then. */
  readonly disableLoadingStyle = input(false, { transform: booleanAttribute });
  /** For an action that takes long: the rest of the application can be used meanwhile. */
  readonly inBackground = input(false, { transform: booleanAttribute });
  readonly testId = input<string>();

  private readonly running = signal(false);
  private readonly busy = computed(() => this.running() || this.loadingState.loading);

  protected readonly refuses = computed(
    () => this.disabled() || (this.busy() && !this.disableLoadingStyle()),
  );
  protected readonly spins = computed(() => this.running() && !this.disableLoadingStyle());

  /** Runs the action, at a press or when other code calls this. */
  async press(event?: Event): Promise<void> {
    if (this.refuses()) {
      event?.preventDefault();
      this.shake();
      return;
    }
    const action = this.action();
    if (!action || this.busy()) return;
    this.running.set(true);
    try {
      await (this.inBackground() ? action() : this.loadingState.run(() => action()));
    } catch (error) {
      this.util.showError(errorMessage(error, 'An error occurred'), 3000);
    } finally {
      this.running.set(false);
    }
  }

  /** Shakes the button, anew at every refused press. */
  private shake(): void {
    const { classList } = this.element;
    classList.remove('shake');
    void this.element.offsetWidth;
    classList.add('shake');
    this.element.addEventListener('animationend', () => classList.remove('shake'), { once: true });
  }
}
