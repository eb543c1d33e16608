import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  effect,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LinkMenuComponent } from '../../links/link-menu-component';
import type { TasksService } from './tasks-service';

/**
 * Links a property's tasks to a job or an item. Without its own trigger, the menu hangs where it stands:
 *
 *     <vesk-pill-button text="Add Maintenance" (buttonClick)="picker.openDropdown()" />
 *     <vesk-task-dropdown #picker [tasks]="tasks" [showTrigger]="false" />
 */
@Component({
  selector: 'vesk-task-dropdown',
  imports: [ImageComponent, LinkMenuComponent, TranslatePipe],
  template: `
    @if (showTrigger() && tasks().tasksLoaded()) {
      <button
        type="button"
        class="add"
        aria-haspopup="dialog"
        [attr.aria-expanded]="isOpen()"
        [attr.aria-label]="'Add Maintenance' | translate"
        (click)="openDropdown()"
      >
        <vesk-image class="no-margin" src="assets/svg/add.svg" width="16" />
      </button>
    }
    <app-link-menu
      kind="tasks"
      [origin]="host"
      [entries]="tasks().allTasks()"
      [load]="tasks().load"
      [isBusy]="tasks().isBusy"
      [(isOpen)]="isOpen"
      (toggled)="tasks().toggle($event)"
      (add)="tasks().goToAddTask()"
    />
  `,
  styles: `
    @use '../../links/chips';

    :host {
      display: flex;
      flex: none;
      width: fit-content;
    }

    .add {
      @include chips.add-chip;
    }
  `,
})
export class TaskDropdownComponent {
  readonly tasks = input.required<TasksService>();
  readonly showTrigger = input(true, { transform: booleanAttribute });

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly isOpen = signal(false);
  private opener?: HTMLElement;

  constructor() {
    const util = inject(UtilService);
    let wasOpen = false;
    afterRenderEffect(() => {
      // The popover knows only its origin, which is no button when the host has its own.
      if (wasOpen && !this.isOpen() && document.activeElement === document.body) this.opener?.focus();
      wasOpen = this.isOpen();
    });
    effect(() => {
      const error = this.tasks().load.error();
      if (error) util.showError(errorMessage(error), 10_000);
    });
  }

  openDropdown(): void {
    this.opener = document.activeElement as HTMLElement;
    this.isOpen.set(true);
  }
}
