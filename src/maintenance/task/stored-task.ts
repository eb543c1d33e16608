import { effect, inject, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import type { Submission } from '~/core/forms/submission';
import { errorMessage, isSignedOut } from '~/core/http/api-error';
import { throwConfetti } from '~/core/util/confetti';
import { UtilService } from '~/core/util/util-service';
import type { IssueReport } from '~/models/issue-report';
import {
  CONCIERGE_ID,
  type JobEntry,
  linkAmong,
  linkedJob,
  type LinkEntry,
  onceLinkedJobs,
} from '../links/link-entries';
import { type LinkType, TaskLinks } from '../links/task-links';
import { ReportIssueService } from '../shared/report-issue-service';
import { type NewPhoto, TaskWrites } from '../shared/task-writes';
import { enteredFields, type FieldName, type FormFields, storedFields, type TaskForm } from './task-form';
import type { TaskSubject } from './task-subject';

const LISTS = { CustomerMember: 'members', Booking: 'bookings', RoomObject: 'room_objects' } as const;

/** A stored task. Each field is saved a second after its last change; everything else is sent at once. */
export class StoredTask implements TaskSubject {
  private readonly reports = inject(ReportIssueService);
  private readonly queries = inject(QueryClient);
  private readonly writes = inject(TaskWrites);
  private readonly links = inject(TaskLinks);
  private readonly util = inject(UtilService);

  readonly load = query(() => this.reports.issueReport(this.id));
  readonly stored = this.load.data;

  readonly onceLinkedJobs = onceLinkedJobs(
    () => this.addressId(),
    () => this.linkedJobs(),
  );
  private readonly saves = new SaveQueue(
    (value: FormFields[FieldName], field) => this.updateIssue(field as FieldName, value),
    1000,
  );

  constructor(
    readonly id: number,
    private readonly form: TaskForm,
    private readonly submission: Submission<TaskForm['controls']>,
    /** Where the confetti of a finished task start, in fractions of the window. */
    private readonly confettiOrigin: () => { x: number; y: number },
  ) {
    effect(() => {
      const task = this.stored();
      if (task) untracked(() => submission.fill(storedFields(task)));
    });
    for (const field of Object.keys(form.controls) as FieldName[]) {
      const control = form.get(field);
      control?.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
        // Ignores values that a read fills in: they leave the field pristine.
        if (control.dirty) this.saves.push(enteredFields(form)[field], field);
      });
    }
  }

  addressId(): number | undefined {
    return this.stored()?.address_id ?? undefined;
  }

  linkOf(type: LinkType, id: number) {
    const task = this.stored();
    if (id === CONCIERGE_ID) return { checked: task?.assigned_to_concierge ?? false };
    return linkAmong(task?.[LISTS[type]], id);
  }

  linkedJobs(): JobEntry[] {
    return this.stored()?.bookings?.map(linkedJob) ?? [];
  }

  isBusy(type: LinkType, id: number): boolean {
    return this.links.isBusy(this.id, type, id);
  }

  toggle(type: LinkType, entry: LinkEntry): void {
    void this.links.toggle(this.id, type, entry);
  }

  photos() {
    return this.stored()?.issue_report_photos ?? [];
  }

  addPhoto(photo: NewPhoto): Promise<unknown> {
    return this.writes.saveAttachment(this.id, photo);
  }

  async removePhoto(index: number): Promise<void> {
    const photo = this.photos()[index];
    if (photo) await this.writes.deleteAttachment(photo.id);
  }

  /** Sends waiting changes at once. */
  flush(): Promise<void> {
    return this.saves.flush();
  }

  private async updateIssue(field: FieldName, value: FormFields[FieldName]): Promise<void> {
    // Does not use `load`: the page may be gone, and its query with it.
    const task = await this.queries.fetch(this.reports.issueReport(this.id), 30_000);
    try {
      if (storedFields(task)[field] !== value) await this.send(task, field, value);
    } catch (error) {
      this.submission.error.set(errorMessage(error));
      if (field !== 'address_id' || isSignedOut(error)) throw error;
      // Gives up the new property: each later try would remove the links again.
      this.form.controls.address_id.reset(task.address_id);
      this.util.showError(errorMessage(error));
    }
    // A text field stays as it was typed: the person may only have paused.
    const isText = field === 'title' || field === 'description';
    if (!isText && enteredFields(this.form)[field] === value) this.form.controls[field].markAsPristine();
  }

  private async send(task: IssueReport, field: FieldName, value: FormFields[FieldName]): Promise<void> {
    this.submission.check();
    if (field === 'address_id') await this.links.changeProperty(task, Number(value));
    else await this.writes.updateIssueReport(this.id, { [field]: value });
    if (field === 'status' && value === 'done')
      void throwConfetti({ particleCount: 25, origin: this.confettiOrigin() });
  }
}
