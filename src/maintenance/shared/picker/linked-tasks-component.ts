import { Component, computed, inject, input } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { TaskDropdownComponent } from './task-dropdown-component';
import { TaskTitlesComponent } from './task-titles-component';
import { TasksService } from './tasks-service';

/**
 * The content of a "Tasks" card: the tasks that are linked to a job or an item, and the picker.
 *
 *     <app-linked-tasks [addressId]="item.address_id" [itemId]="item.id" />
 */
@Component({
  selector: 'app-linked-tasks',
  imports: [TaskDropdownComponent, TaskTitlesComponent, TranslatePipe],
  template: `
    @if (!tasks.tasksLoaded()) {
      <span class="skeleton"></span>
    } @else if (tasks.linkedTasks().length) {
      <app-task-titles class="body-inline" [tasks]="tasks" />
    } @else {
      <span class="helper-inline">{{ 'None linked' | translate }}</span>
    }
    @if (!isGone()) {
      <vesk-task-dropdown [tasks]="tasks" />
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
      min-height: 30px;
    }

    .skeleton {
      width: 50%;
      height: 16px;
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-raised);
    }
  `,
})
export class LinkedTasksComponent {
  private readonly client = inject(ClientService);

  readonly addressId = input.required<number>();
  readonly bookingId = input<number>();
  readonly itemId = input<number>();

  protected readonly tasks = new TasksService(() => ({
    addressId: this.addressId(),
    bookingId: this.bookingId(),
    itemId: this.itemId(),
  }));
  private readonly properties = query(() => this.client.properties);
  /** True for a past job whose property was deleted. */
  protected readonly isGone = computed(() =>
    this.properties.data()?.every(({ id }) => id !== this.addressId()),
  );
}
