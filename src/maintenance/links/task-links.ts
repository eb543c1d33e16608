import { Injectable, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { allOrFirstFailure } from '~/core/data/all-or-first-failure';
import { errorMessage } from '~/core/http/api-error';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { Attachable, IssueReport, Linked } from '~/models/issue-report';
import { jobPath } from '~/schedule/shared/job-path';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { TaskWrites } from '../shared/task-writes';
import { CONCIERGE_ID, type JobEntry, type LinkEntry } from './link-entries';

export type LinkType = Attachable['attachable_type'];

export const ACTION_PLAN = 'create-action-plan';

/**
 * Links jobs, users and items to tasks. An entry's `checked` always tells what the back end holds.
 *
 *     <app-link-menu [entries]="people()" [isBusy]="…" (toggled)="links.toggle(task.id, 'CustomerMember', $event)" />
 */
@Injectable({ providedIn: 'root' })
export class TaskLinks {
  private readonly writes = inject(TaskWrites);
  private readonly util = inject(UtilService);
  private readonly panel = inject(RightSidePanelService);
  private readonly router = inject(Router);
  /** The entries whose request is running, and whether each will be linked after it. */
  private readonly running = signal<ReadonlyMap<string, boolean>>(new Map());
  /** The links that a task lost with a property, by task and property. They return when the task comes back. */
  private readonly left = new Map<string, Attachable[]>();

  /** Whether the entry's request is running. Reads a signal. */
  isBusy(taskId: number, type: LinkType, id: number): boolean {
    return this.running().has([taskId, type, id].join());
  }

  /** Whether the entry is linked, or will be if its request succeeds. Reads a signal. */
  isWanted(taskId: number, type: LinkType, { id, checked }: Omit<LinkEntry, 'name'>): boolean {
    return this.running().get([taskId, type, id].join()) ?? checked;
  }

  /** Links an unchecked entry, and unlinks a checked one. A failure is shown as a toast. */
  async toggle(taskId: number, type: LinkType, entry: Omit<LinkEntry, 'name'>): Promise<void> {
    if (this.isBusy(taskId, type, entry.id)) return;
    const key = [taskId, type, entry.id].join();
    // Ticking the concierge only opens the page of the action plan.
    const isWanted = !entry.checked && (type !== 'CustomerMember' || entry.id !== CONCIERGE_ID);
    this.running.update((running) => new Map([...running, [key, isWanted]]));
    try {
      await this.send(taskId, type, entry);
    } catch (error) {
      this.util.showError(errorMessage(error), 10_000);
    } finally {
      this.running.update((running) => new Map([...running].filter(([other]) => other !== key)));
    }
  }

  /**
   * Moves a task to another property, after unlinking its jobs and then its items. Pass only the jobs and items to
   * unlink. If the move fails, links them again and rejects with a message that says so. If the task returns to a
   * property, it gets its links there back.
   */
  async changeProperty(
    {
      id,
      address_id: former,
      bookings,
      room_objects,
    }: Pick<IssueReport, 'id' | 'address_id' | 'bookings' | 'room_objects'>,
    address_id: number,
  ): Promise<void> {
    const removed: Attachable[] = [];
    const unlinkAll = (attachable_type: LinkType, linked: readonly Linked<{ id: number }>[] = []) =>
      allOrFirstFailure(
        linked.map(async (record) => {
          await this.writes.deleteIssueReportAttachment(record.attachment_id);
          removed.push({ attachable_type, attachable_id: record.id });
        }),
      );
    try {
      await unlinkAll('Booking', bookings);
      await unlinkAll('RoomObject', room_objects);
      await this.writes.updateIssueReport(id, { address_id });
    } catch (error) {
      if (!removed.length) throw error;
      const outcome = await this.linkAgain(id, removed);
      throw new Error(`${translate(errorMessage(error))} ${translate(outcome)}`, { cause: error });
    }
    if (removed.length) this.left.set([id, former].join(), removed);
    const known = this.left.get([id, address_id].join()) ?? [];
    this.left.delete([id, address_id].join());
    await this.link(id, known).catch((error: unknown) => this.util.showError(errorMessage(error)));
  }

  async goToJob({ job_id, is_private, isPastJob }: JobEntry, addressId: number): Promise<void> {
    if (!job_id) return;
    const path = jobPath({ id: job_id, addressId, isPrivate: is_private, isPast: isPastJob });
    await this.panel.navigateTo(path, { backPage: this.router.url });
  }

  private async linkAgain(issue_report_id: number, removed: readonly Attachable[]): Promise<string> {
    try {
      await this.link(issue_report_id, removed);
      return 'The task stays at its property, with its links.';
    } catch {
      return 'The task stays at its property, but some of its links could not be restored.';
    }
  }

  private async link(issue_report_id: number, targets: readonly Attachable[]): Promise<void> {
    await allOrFirstFailure(
      targets.map((target) => this.writes.addIssueReportAttachment({ issue_report_id, ...target })),
    );
  }

  private async send(taskId: number, type: LinkType, { id, checked, attachmentId }: Omit<LinkEntry, 'name'>) {
    if (type === 'CustomerMember' && id === CONCIERGE_ID) {
      if (checked) await this.writes.updateIssueReport(taskId, { assigned_to_concierge: false });
      else await this.panel.navigateTo(ACTION_PLAN, { taskId, isAddingIssue: false }, { only: true });
    } else if (!checked) {
      await this.writes.addIssueReportAttachment({
        issue_report_id: taskId,
        attachable_id: id,
        attachable_type: type,
      });
    } else if (attachmentId) {
      await this.writes.deleteIssueReportAttachment(attachmentId);
    }
  }
}
