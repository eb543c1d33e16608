import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { linkAmong, type LinkEntry } from '../../links/link-entries';
import { type LinkType, TaskLinks } from '../../links/task-links';
import { ReportIssueService } from '../report-issue-service';
import type { TaskParams } from '../../task/task-params';
import { taskTitle } from '../task-words';

/** What tasks are linked to: a job, by its booking, or an item. */
export interface TaskHost {
  addressId: number;
  bookingId?: number;
  itemId?: number;
}

/**
 * The tasks of a job's or an item's property, and which of them are linked to that job or item. Each component has
 * its own, as a field:
 *
 *     protected readonly tasks = new TasksService(() => ({ addressId: this.addressId(), itemId: this.itemId() }));
 */
export class TasksService {
  private readonly reports = inject(ReportIssueService);
  private readonly links = inject(TaskLinks);
  private readonly panel = inject(RightSidePanelService);

  readonly load = query(() => {
    const host = this.host();
    return host && this.reports.issueReportsAt(host.addressId);
  });

  /** Also true after a failure, so that the component stops waiting. */
  readonly tasksLoaded = computed(() => !this.load.pending());

  readonly allTasks = computed((): LinkEntry[] => {
    const { itemId, bookingId } = this.host() ?? {};
    return (this.load.data() ?? [])
      .filter(({ archived_at }) => !archived_at)
      .map((task) => ({
        id: task.id,
        name: taskTitle(task),
        keywords: task.description,
        ...(itemId ? linkAmong(task.room_objects, itemId) : linkAmong(task.bookings, bookingId)),
      }));
  });

  /** In the order in which the tasks were linked. */
  readonly linkedTasks = computed(() =>
    this.allTasks()
      .filter(({ checked }) => checked)
      .sort((a, b) => (a.attachmentId ?? 0) - (b.attachmentId ?? 0)),
  );

  constructor(private readonly host: () => TaskHost | null) {}

  readonly isBusy = (task: LinkEntry): boolean => this.links.isBusy(task.id, ...this.target());

  toggle(task: LinkEntry): Promise<void> {
    const [type, id] = this.target();
    return this.links.toggle(task.id, type, { ...task, id });
  }

  goToTask(taskId: number): Promise<void> {
    return this.panel.navigateTo('task', { taskId } satisfies TaskParams);
  }

  goToAddTask(): Promise<void> {
    return this.panel.navigateTo('task', { ...this.host() } satisfies TaskParams);
  }

  private target(): [type: LinkType, id: number] {
    const { itemId, bookingId = NaN } = this.host() ?? {};
    return itemId ? ['RoomObject', itemId] : ['Booking', bookingId];
  }
}
