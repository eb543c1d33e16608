import { computed, inject, Injectable, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import { Loading } from '~/core/loading/loading';
import { throwConfetti } from '~/core/util/confetti';
import type { IssueReport, IssueUrgency } from '~/models/issue-report';
import type { ItemMove } from '~/ui-kit/layout/drag-drop/list-moves';
import { UserService } from '~/users/shared/user-service';
import { TaskLinks } from '../links/task-links';
import { ReportIssueService } from '../shared/report-issue-service';
import { TaskWrites } from '../shared/task-writes';
import { columnsOf, type Drop, dropOf, orderOfDrop, withDrop } from './columns';

/** Keyboard steps that follow each other within so many ms are sent as one write. */
const STEPS_QUIET = 600;

/** An unsaved change, with its id in the queue. */
type Unsaved<T> = T & { turn: number };

interface Edit {
  taskId: number;
  change: Partial<Pick<IssueReport, 'urgency' | 'address_id'>>;
}

/**
 * The tasks of a board. A change on a card shows at once: it lies over the stored tasks until they contain it or the
 * back end has refused it.
 */
@Injectable()
export class BoardTasks {
  private readonly reportIssue = inject(ReportIssueService);
  private readonly client = inject(ClientService);
  private readonly userService = inject(UserService);
  private readonly writes = inject(TaskWrites);
  private readonly links = inject(TaskLinks);
  private readonly queries = inject(QueryClient);

  readonly tasks = query(() => this.reportIssue.issueReports);
  readonly users = query(() => this.userService.users);
  readonly properties = query(() => this.client.properties);
  readonly addressesIndexedById = computed(
    () => new Map(this.properties.data()?.map((property) => [property.id, property])),
  );

  private readonly edits = signal<readonly Unsaved<Edit>[]>([]);
  private readonly drops = signal<readonly Unsaved<Drop>[]>([]);
  private lastTurn = 0;
  private lastSentTurn = 0;
  private readonly queue = new SaveQueue(
    (save: () => Promise<unknown>) => save(),
    STEPS_QUIET,
    (turn) => this.forget(Number(turn)),
  );

  /** The columns before any filter. */
  readonly columns = computed(() => {
    const edits = this.edits();
    const edited = (this.tasks.data() ?? []).map((stored) =>
      edits.reduce<IssueReport>(
        (task, { taskId, change }) => (taskId === task.id ? { ...task, ...change } : task),
        stored,
      ),
    );
    return this.drops().reduce(withDrop, columnsOf(edited));
  });

  dropped(move: ItemMove<number>): void {
    const last = this.drops().at(-1);
    const goesOn = move.by === 'keyboard' && last?.taskId === move.item && last.turn > this.lastSentTurn;
    const drop = { ...dropOf(move), turn: goesOn ? last.turn : ++this.lastTurn };
    this.drops.update((drops) => [...drops.filter(({ turn }) => turn !== drop.turn), drop]);
    this.queue.push(() => this.updateIssueStatus(drop), drop.turn);
    if (move.by === 'pointer') void this.queue.flush();
  }

  selectUrgency({ id }: IssueReport, urgency: IssueUrgency): Promise<void> {
    return this.updateTask(id, { urgency }, () => this.writes.updateIssueReport(id, { urgency }));
  }

  /** Moves the task, and unlinks its jobs, which belong to the old property. */
  selectAddress({ id }: IssueReport, address_id: number): Promise<void> {
    return this.updateTask(id, { address_id }, () => {
      const stored = this.tasks.data()?.find((task) => task.id === id);
      const bookings = stored?.address_id === address_id ? [] : stored?.bookings;
      return this.links.changeProperty({ id, address_id: stored?.address_id ?? null, bookings }, address_id);
    });
  }

  @Loading({ bar: true })
  private async updateTask(
    taskId: number,
    change: Edit['change'],
    save: () => Promise<unknown>,
  ): Promise<void> {
    const turn = ++this.lastTurn;
    this.edits.update((edits) => [...edits, { taskId, change, turn }]);
    this.queue.push(async () => {
      await save();
      this.forget(turn);
    }, turn);
    await this.queue.flush();
  }

  private async updateIssueStatus(drop: Unsaved<Drop>): Promise<void> {
    const { taskId, status, turn } = drop;
    this.lastSentTurn = turn;
    // Takes the stored column: an earlier drop may have renumbered it.
    const column = columnsOf(await this.queries.fetch(this.reportIssue.issueReports))[status];
    await this.writes.updateIssueReport(taskId, { status, display_order: orderOfDrop(column, drop) });
    this.forget(turn);
    if (status === 'done') setTimeout(() => celebrate(taskId), 100);
  }

  private forget(ended: number): void {
    this.drops.update((drops) => drops.filter(({ turn }) => turn !== ended));
    this.edits.update((edits) => edits.filter(({ turn }) => turn !== ended));
  }
}

function celebrate(taskId: number): void {
  const box = document.getElementById(`issue-card-${taskId}`)?.getBoundingClientRect();
  if (!box) return;
  const origin = { x: (box.right - 200) / innerWidth, y: box.top / innerHeight };
  // Ignores a failure: the task is done even without confetti.
  throwConfetti({ particleCount: 25, origin }).catch(() => undefined);
}
