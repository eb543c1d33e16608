import { Component, input } from '@angular/core';
import { truncateText } from '~/core/format/truncate-text';
import type { TasksService } from './tasks-service';

/** About three lines on a phone. Titles from a workflow may be longer than those that people can enter. */
const TITLE_LENGTH = 90;

/** The titles of the linked tasks, each of which opens its task. */
@Component({
  selector: 'app-task-titles',
  template: `
    @for (task of tasks().linkedTasks(); track task.id) {
      <button type="button" (click)="tasks().goToTask(task.id)">{{ titleOf(task) }}</button>&ngsp;
    }
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
      overflow-wrap: anywhere;
    }

    button {
      padding: 2px 0;
      border: 0;
      background: none;
      color: var(--vesk-accent);
      font: inherit;
      text-align: start;
      cursor: pointer;

      &:hover {
        text-decoration: underline;
      }

      /* The comma is part of the button: beside it, the comma would begin a new line after a long title. */
      &:not(:last-child)::after {
        content: ',' / '';
      }
    }
  `,
})
export class TaskTitlesComponent {
  readonly tasks = input.required<TasksService>();

  protected readonly titleOf = ({ name }: { name: string }) => truncateText(name, TITLE_LENGTH);
}
