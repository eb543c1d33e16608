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
import { UtilService } from '~/core/util/util-service';
import { LinkMenuComponent } from '../../links/link-menu-component';
import type { TasksService } from './tasks-service';

/**
 * Links a property's tasks to a job or an item. Without its own trigger, the menu opens where the element stands:
 *
 *     <vesk-pill-button text="Add Maintenance" (buttonClick)="picker.openDropdown()" />
 *     <vesk-task-dropdown #picker [tasks]="tasks" [showTrigger]="false" />
 */
@Component({
  selector: 'vesk-task-dropdown',
  imports: [LinkMenuComponent],
  template: `
    <app-link-menu
      kind="tasks"
      [button]="showTrigger() && tasks().tasksLoaded() ? 'Add Maintenance' : null"
      [entries]="tasks().allTasks()"
      [load]="tasks().load"
      [isBusy]="tasks().isBusy"
      [(isOpen)]="isOpen"
      (toggled)="tasks().toggle($event)"
      (add)="tasks().goToAddTask()"
    />
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      width: fit-content;
    }
  `,
})
export class TaskDropdownComponent {
  readonly tasks = input.required<TasksService>();
  readonly showTrigger = input(true, { transform: booleanAttribute });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly isOpen = signal(false);
  private opener?: HTMLElement;

  constructor() {
    const util = inject(UtilService);
    let wasOpen = false;
    afterRenderEffect(() => {
      // Focuses the opener: the popover focuses only its origin, which may not be a button.
      if (wasOpen && !this.isOpen() && document.activeElement === document.body)
        (this.opener ?? this.host.querySelector('button'))?.focus();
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
