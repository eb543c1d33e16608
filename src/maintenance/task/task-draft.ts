import { computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { PageParams } from '~/core/navigation/page-params';
import type { Attachable } from '~/models/issue-report';
import type { ReplacedJobs } from '~/schedule/shared/replaced-jobs';
import { CONCIERGE_ID, type JobEntry, type LinkEntry } from '../links/link-entries';
import type { LinkType } from '../links/task-links';
import type { NewPhoto } from '../shared/task-writes';
import { LeftDrafts } from './left-drafts';
import { enteredFields, type FormFields, type TaskForm } from './task-form';
import type { TaskParams } from './task-params';
import type { TaskSubject } from './task-subject';

export interface EnteredTask {
  /** When the draft was begun, in ms. Identifies the draft wherever it is continued. */
  begunAt: number;
  fields: FormFields;
  /** The records to link, the concierge among them. */
  ticked: Attachable[];
  photos: NewPhoto[];
}

export const isSame = (a: Attachable, b: Attachable): boolean =>
  a.attachable_type === b.attachable_type && a.attachable_id === b.attachable_id;

/** Updates the draft of a page that was covered: follows jobs that were moved meanwhile, and drops skipped jobs. */
export function followJobs(params: PageParams, jobs: ReplacedJobs): void {
  const [draft, bookingId] = [params.get<EnteredTask>('draft'), params.get<number>('bookingId')];
  if (!draft) return;
  const ticked = draft.ticked.flatMap((link) => {
    if (link.attachable_type !== 'Booking') return [link];
    const attachable_id = jobs.currentId(link.attachable_id);
    return attachable_id ? [{ ...link, attachable_id }] : [];
  });
  params.set({ draft: { ...draft, ticked }, bookingId: bookingId && jobs.currentId(bookingId) });
}

/** A new task. Nothing is sent before Save. What was entered is kept in `PageParams`, so it outlives the page. */
export class TaskDraft implements TaskSubject {
  private readonly params = inject(PageParams);
  private readonly leftDrafts = inject(LeftDrafts);
  private readonly opening: TaskParams = this.params.all();
  private isSaved = false;
  /** The jobs and items that were ticked at other properties, in case the person comes back to one. */
  private readonly left = new Map<number | undefined, Attachable[]>();

  readonly draft = signal(this.params.get<EnteredTask>('draft') ?? this.firstDraft());
  readonly addressId = computed(() => this.draft().fields.address_id);

  constructor(
    form: TaskForm,
    /** Values for fields that neither the opener nor the person has filled. */
    defaults: () => Pick<FormFields, 'address_id' | 'issue_report_type_id'>,
    /** The job that the page was opened from. It may be over, and then is not listed. */
    private readonly openingJob: () => JobEntry | undefined,
  ) {
    const keep = () => this.isSaved || this.leftDrafts.keep(this.params, this.draft());
    inject(DestroyRef).onDestroy(keep);
    // Also keeps each change at once: a reload calls no `onDestroy`.
    effect(keep);
    form.patchValue(this.draft().fields);
    form.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      // What was entered outlives the page, so nobody is asked before leaving it.
      form.markAsPristine();
      const fields = enteredFields(form);
      this.change({ fields, ticked: this.tickedAt(fields.address_id, this.draft().ticked) });
    });
    effect(() => {
      const { address_id, issue_report_type_id } = defaults();
      const { controls } = form;
      untracked(() => {
        if (address_id && !controls.address_id.value) controls.address_id.setValue(address_id);
        if (issue_report_type_id && !controls.issue_report_type_id.value)
          controls.issue_report_type_id.setValue(issue_report_type_id);
      });
    });
  }

  stored(): undefined {
    return undefined;
  }

  linkOf(attachable_type: LinkType, attachable_id: number) {
    return { checked: this.draft().ticked.some((link) => isSame(link, { attachable_type, attachable_id })) };
  }

  linkedJobs(listed: readonly JobEntry[]): JobEntry[] {
    const known = [this.openingJob() ?? [], listed].flat();
    return this.draft().ticked.flatMap(({ attachable_type, attachable_id }) => {
      const job = attachable_type === 'Booking' && known.find(({ id }) => id === attachable_id);
      return job ? [{ ...job, checked: true }] : [];
    });
  }

  onceLinkedJobs(listed: readonly JobEntry[]): readonly JobEntry[] {
    const linked = this.linkedJobs(listed);
    const opening = this.addressId() === this.opening.addressId ? this.openingJob() : undefined;
    return opening && !linked.some(({ id }) => id === opening.id) ? [...linked, opening] : linked;
  }

  isBusy(): boolean {
    return false;
  }

  toggle(attachable_type: LinkType, { id: attachable_id, checked }: LinkEntry): void {
    const target = { attachable_type, attachable_id };
    const others = this.draft().ticked.filter((link) => !isSame(link, target));
    this.change({ ticked: checked ? others : [...others, target] });
  }

  /**
   * Leaves out jobs that were ticked and then cancelled, which the page no longer shows. `listed` are the property's
   * jobs, if known.
   */
  toSave(listed?: readonly JobEntry[]): EnteredTask {
    const isThere = ({ attachable_type, attachable_id: id }: Attachable) =>
      attachable_type !== 'Booking' ||
      id === this.opening.bookingId ||
      (listed?.some((job) => job.id === id) ?? true);
    const draft = this.draft();
    return { ...draft, ticked: draft.ticked.filter(isThere) };
  }

  hasConcierge(): boolean {
    return this.linkOf('CustomerMember', CONCIERGE_ID).checked;
  }

  photos(): NewPhoto[] {
    return this.draft().photos;
  }

  addPhoto(photo: NewPhoto): void {
    this.change({ photos: [...this.photos(), photo] });
  }

  removePhoto(index: number): void {
    this.change({ photos: this.photos().toSpliced(index, 1) });
  }

  /** People stay ticked at every property, jobs and items only at their own. */
  private tickedAt(addressId: number | undefined, ticked: Attachable[]): Attachable[] {
    if (addressId === this.addressId()) return ticked;
    const isPerson = ({ attachable_type }: Attachable) => attachable_type === 'CustomerMember';
    this.left.set(
      this.addressId(),
      ticked.filter((link) => !isPerson(link)),
    );
    return [...ticked.filter(isPerson), ...(this.left.get(addressId) ?? [])];
  }

  private change(change: Partial<EnteredTask>): void {
    this.draft.update((draft) => ({ ...draft, ...change }));
    this.params.set({ draft: this.draft() });
  }

  /** Ends the saved draft. People who come back make another task. */
  finish(): void {
    this.isSaved = true;
    this.params.set({ draft: undefined, createdId: undefined });
    this.leftDrafts.finish(this.params, this.draft());
  }

  private firstDraft(): EnteredTask {
    const { addressId, bookingId, itemId } = this.opening;
    const ticked: Attachable[] = [];
    if (addressId && bookingId) ticked.push({ attachable_type: 'Booking', attachable_id: bookingId });
    if (addressId && itemId) ticked.push({ attachable_type: 'RoomObject', attachable_id: itemId });
    return { begunAt: Date.now(), fields: addressId ? { address_id: addressId } : {}, ticked, photos: [] };
  }
}
