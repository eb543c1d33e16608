import { Component, computed, inject, input, model, output, viewChild } from '@angular/core';
import { WindowService } from '~/core/window/window-service';
import type { IssueReport } from '~/models/issue-report';
import { DragDropItemDirective } from '~/ui-kit/layout/drag-drop/drag-drop-item-directive';
import { DragDropListComponent } from '~/ui-kit/layout/drag-drop/drag-drop-list-component';
import type { ListColumn } from '~/ui-kit/layout/drag-drop/list-moves';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { TaskSuggestionCardComponent } from '../card/task-suggestion-card-component';
import { STATUSES } from '../shared/task-words';
import { BoardCardComponent } from './board-card-component';
import type { SuggestionCard } from './board-suggestions';
import { BoardTasks } from './board-tasks';

/** The cards of one status that are in sight: its tasks, then the suggestions. */
@Component({
  selector: 'app-board-column',
  imports: [BoardCardComponent, DragDropItemDirective, DragDropListComponent, TaskSuggestionCardComponent],
  templateUrl: './board-column-component.html',
  styleUrl: './board-column-component.scss',
})
export class BoardColumnComponent {
  protected readonly board = inject(BoardTasks);
  protected readonly window = inject(WindowService);

  readonly status = input.required<(typeof STATUSES)[number]>();
  readonly tasks = input.required<readonly IssueReport[]>();
  readonly suggestions = input<readonly SuggestionCard[]>([]);
  /** The id of the task that a pointer holds. */
  readonly dragged = model<number>();
  readonly taskClick = output<IssueReport>();

  private readonly list = viewChild(DragDropListComponent);
  private readonly rows = rowsInSight(
    computed(() => [...this.tasks(), ...this.suggestions()]),
    { wide: 78, narrow: 104, buffer: 4, scrollArea: () => this.list()?.scrollArea() },
  );

  /** Includes the dragged card even out of sight: without the card, the drag would end. */
  protected readonly drawnTasks = computed(() => {
    const inSight = new Set(this.rows.drawn().map(({ index }) => index));
    const dragged = this.dragged();
    return this.tasks().flatMap((task, index) =>
      inSight.has(index) || task.id === dragged ? { task, index } : [],
    );
  });
  protected readonly drawnIds = computed(() => this.drawnTasks().map(({ task }) => task.id));
  protected readonly drawnSuggestions = computed(() =>
    this.rows.drawn().flatMap(({ index }) => {
      const card = this.suggestions()[index - this.tasks().length];
      return card ? { card, index } : [];
    }),
  );

  protected readonly otherColumns = computed(() =>
    STATUSES.filter((status) => status !== this.status()).map(({ value }) => value),
  );
  protected readonly column = computed((): ListColumn => ({
    name: this.status().viewValue,
    firstIndex: this.drawnTasks()[0]?.index ?? 0,
    roomAbove: this.rows.roomAbove(),
    roomBelow: this.rows.roomBelow(),
  }));
}
