import {
  booleanAttribute,
  Component,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';

/**
 * An on/off switch. It shows what the person chose until the page sets another state. With an `action`, the switch
 * saves each change: `<vesk-toggle label="Notifications" [toggled]="settings.on" [action]="save" />`.
 */
@Component({
  selector: 'vesk-toggle',
  imports: [TranslatePipe],
  template: `
    <label>
      <input
        #box
        type="checkbox"
        role="switch"
        [class]="customClass()"
        [attr.aria-label]="label() | translate"
        [checked]="selected()"
        [disabled]="disabled() || enclosingForm?.isReadOnly()"
        [attr.aria-busy]="saving() || null"
        (click)="holdWhileSaving($event)"
        (change)="change(box.checked)"
      />
    </label>
  `,
  styleUrl: './toggle-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ToggleComponent {
  private readonly util = inject(UtilService);
  protected readonly enclosingForm = inject(FormDirective, { optional: true });

  /** What the switch turns on and off, for screen readers. */
  readonly label = input.required<string>();
  readonly toggled = input(false, { transform: booleanAttribute });
  readonly customClass = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Saves the new state. Meanwhile the switch takes no press. A failure is shown as a toast and switches back. */
  readonly action = input<(checked: boolean) => unknown>();
  readonly toggleChanged = output<boolean>();

  protected readonly selected = linkedSignal(() => this.toggled());
  protected readonly saving = signal(false);
  private readonly box = viewChild.required<ElementRef<HTMLInputElement>>('box');
  /** Whether the person has changed the switch, so that the form has something to save. */
  dirty = false;

  get value(): boolean {
    return this.selected();
  }

  /** Shows `toggled` again, for a page that saves in its own way and has failed. */
  showSaved(): void {
    this.show(this.toggled());
  }

  protected holdWhileSaving(press: Event): void {
    if (this.saving()) press.preventDefault();
  }

  protected async change(checked: boolean): Promise<void> {
    const action = this.action();
    if (!action && !this.dirty) {
      this.enclosingForm?.noteChange(this, this.selected());
      this.dirty = true;
    }
    this.selected.set(checked);
    this.toggleChanged.emit(checked);
    if (!action) return;
    this.saving.set(true);
    try {
      await action(checked);
    } catch (error) {
      this.show(!checked);
      this.util.showError(errorMessage(error));
    } finally {
      this.saving.set(false);
    }
  }

  private show(checked: boolean): void {
    this.selected.set(checked);
    // Sets the box itself: the binding misses a change there and back between two drawings.
    this.box().nativeElement.checked = checked;
  }
}
