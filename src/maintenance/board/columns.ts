import type { IssueReport, IssueStatus } from '~/models/issue-report';
import type { ItemMove } from '~/ui-kit/layout/drag-drop/list-moves';
import { STATUSES } from '../shared/task-words';

export type Columns = Record<IssueStatus, IssueReport[]>;

/** Where a card was put, told by a neighbour: numbers change with every drop, and filters hide other cards. */
export interface Drop {
  taskId: number;
  status: IssueStatus;
  /** The card next to the dropped one, or the dropped card itself if it stays. If missing, the card goes last. */
  neighbour: number | undefined;
  side: 'before' | 'after';
}

export function mapColumns(column: (status: IssueStatus) => IssueReport[]): Columns {
  return Object.fromEntries(STATUSES.map(({ value }) => [value, column(value)])) as Columns;
}

const orderOf = (task: IssueReport): number => task.display_order ?? 0;

export function columnsOf(tasks: readonly IssueReport[]): Columns {
  return mapColumns((status) =>
    tasks
      .filter((task) => task.status === status && !task.archived_at)
      .sort((a, b) => orderOf(a) - orderOf(b)),
  );
}

export function dropOf({ item, to, steps, above, below }: ItemMove<number>): Drop {
  const card = { taskId: item, status: to as IssueStatus };
  if (steps === 0) return { ...card, neighbour: item, side: 'before' };
  const hasMovedDown = steps !== undefined && steps > 0;
  return hasMovedDown || below === undefined
    ? { ...card, neighbour: above, side: 'after' }
    : { ...card, neighbour: below, side: 'before' };
}

/** The index of the dropped card in this column after the drop. */
function placeOf(column: readonly IssueReport[], { taskId, neighbour, side }: Drop): number {
  const others = column.filter(({ id }) => id !== taskId);
  const index = (neighbour === taskId ? column : others).findIndex(({ id }) => id === neighbour);
  if (index < 0) return others.length;
  return side === 'after' ? index + 1 : index;
}

export function withDrop(columns: Columns, drop: Drop): Columns {
  const task = Object.values(columns)
    .flat()
    .find(({ id }) => id === drop.taskId);
  if (!task) return columns;
  return mapColumns((status) => {
    const others = columns[status].filter((other) => other !== task);
    return status === drop.status
      ? others.toSpliced(placeOf(columns[status], drop), 0, { ...task, status })
      : others;
  });
}

/**
 * The `display_order` to send for a drop. `column` must be as stored, without unsaved drops. Null for an empty column.
 */
export function orderOfDrop(column: readonly IssueReport[], drop: Drop): number | null {
  const from = column.findIndex(({ id }) => id === drop.taskId);
  const to = placeOf(column, drop);
  const [displaced, last] = [column[to], column.at(-1)];
  if (displaced && from >= 0) return orderOf(displaced) + (to < from ? -1 : 1);
  return displaced?.display_order ?? (last ? orderOf(last) + 1 : null);
}
