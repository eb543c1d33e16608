import type { JobToDo, JobToDoRoom, ToDoOption } from '../../src/models/job-to-do-room.ts';
import { cardsOf, itemsByCard } from '../checklists/cards.ts';
import { defaultFor } from '../checklists/defaults.ts';
import { nowInMs } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { addresses } from '../records/address.ts';
import { bookingOf, bookings, type Booking } from '../records/booking.ts';
import { checklists, type Checklist, type ToDo, type ToDoField } from '../records/checklist.ts';
import { itemNamed } from '../records/item.ts';
import { jobRooms, jobToDos, type JobToDoField } from '../records/job-to-do.ts';
import { changeJob, findJob, findOpenJob, jobs, timeJob, type Job } from '../records/job.ts';
import { photoNotes, type PhotoNote } from '../records/photo-note.ts';
import type { Store, Stored } from '../store.ts';

/** The account's lists, without those of deleted properties. */
export const usableLists = (store: Store, account: number): Stored<Checklist>[] =>
  store.list(checklists, account).filter(({ address_id: id }) => !id || store.get(addresses, account, id));

/** The list that was chosen for a job, if it still exists. Otherwise the default. */
function listFor(job: Job, { checklist_id }: Booking, lists: readonly Stored<Checklist>[]) {
  if (checklist_id === null) return undefined;
  return lists.find(({ id }) => id === checklist_id) ?? defaultFor(job, lists);
}

/** The list of a job as it is sent. Once the job has begun, this is the list that it began with. */
export function checklistOf(
  job: Job,
  booking: Booking,
  lists: readonly Stored<Checklist>[],
): { id: number; title: string } | undefined {
  const list = job.checklist === undefined ? listFor(job, booking, lists) : job.checklist;
  return list ? { id: list.id, title: list.title } : undefined;
}

/** Gives a job a checklist. With null, the job gets none, not even a default. Marks on its earlier list are deleted. */
export function applyChecklist(
  { store }: BackEnd,
  account: number,
  { job_id, checklist_id }: { job_id: number; checklist_id: number | null },
): void {
  store.transaction(() => {
    const job = findOpenJob(store, account, job_id);
    store.update(bookings, account, job.booking_id, { checklist_id });
    if (job.checklist !== undefined && (job.checklist?.id ?? null) === checklist_id) return;
    if (job.checklist === undefined && job.job_progress !== 'in_progress') return;
    dropChecklist(store, account, job);
    beginChecklist(store, account, job);
  });
}

/** Deletes the job's copy of its checklist, with all marks, as if the job had not begun. */
export function dropChecklist(store: Store, account: number, job: Stored<Job>): void {
  if (job.checklist === undefined) return;
  const parts = new Set<number>();
  for (const { id } of store.where(jobToDos, account, 'job_id', job.id)) {
    parts.add(id);
    store.remove(jobToDos, account, id);
  }
  for (const { id } of store.where(jobRooms, account, 'job_id', job.id)) {
    parts.add(id);
    store.remove(jobRooms, account, id);
  }
  for (const { id, object_id } of store.where(photoNotes, account, 'address_id', job.address_id)) {
    if (parts.has(object_id)) store.remove(photoNotes, account, id);
  }
  store.unset(jobs, account, job.id, 'checklist');
}

/** Makes the job's own copy of its checklist, unless it already has one. */
export function beginChecklist(store: Store, account: number, { id: job_id }: { id: number }): void {
  store.transaction(() => {
    const job = findJob(store, account, job_id);
    if (job.checklist !== undefined) return;
    const list = listFor(job, bookingOf(store, account, job), usableLists(store, account));
    changeJob(store, account, job_id, {
      checklist: list
        ? { id: list.id, title: list.title, demands_fields: list.block_complete_on_missing_fields }
        : null,
    });
    if (list) copyCards(store, account, list, { address_id: job.address_id, job_id });
  });
}

function copyCards(
  store: Store,
  account: number,
  list: Checklist,
  owner: { address_id: number; job_id: number },
) {
  const itemsOf = itemsByCard(store, account);
  const copyPhotos = (photos: PhotoNote[], type: string, object_id: number) => {
    for (const { photo_url, s3_photo_url_key, photo_note_caption, created_at } of photos) {
      const photo = { photo_url, s3_photo_url_key, photo_note_caption, created_at };
      store.create(photoNotes, account, { ...photo, type, object_id, address_id: owner.address_id });
    }
  };
  for (const card of cardsOf(store, account, list)) {
    const { tasks, photos } = itemsOf(card);
    const room = store.create(jobRooms, account, { ...owner, name: card.name, category: card.category });
    copyPhotos(photos, 'room', room.id);
    for (const toDo of tasks) {
      // Leaves out a to-do that an item's settings have added, if this property doesn't have the item.
      const item = toDo.is_for_restocking && toDo.counts;
      if (item && !itemNamed(store, account, owner.address_id, item.name)) continue;
      const { id } = store.create(jobToDos, account, {
        ...owner,
        room_id: room.id,
        title: toDo.title,
        note: toDo.note || null,
        important: toDo.is_important,
        performance: null,
        customer_performance: null,
        options: fieldsOf(toDo).map(emptyField),
        counts: toDo.counts,
      });
      copyPhotos(toDo.photo_notes, 'task', id);
    }
  }
}

/** A to-do that names an item asks for its count, even if no field does. */
function fieldsOf({ options, counts }: ToDo): ToDoField[] {
  if (!counts || options.some(({ name }) => name === 'Take Inventory')) return options;
  return [...options, { name: 'Take Inventory', notes: `Count # of ${counts.name}` }];
}

/** Copies the list of a job that has begun by the clock. This waits until it is needed: few jobs are ever read. */
function beginByTheClock(store: Store, account: number, job: Stored<Job>): void {
  if (job.checklist !== undefined || job.is_private) return;
  const { job_progress } = timeJob(store, account, job);
  if (job_progress === 'in_progress' || job_progress === 'completed') beginChecklist(store, account, job);
}

/** Gives jobs that have begun their own copy of the checklist, before a list or a default changes. */
export function beginDueChecklists(store: Store, account: number): void {
  const tomorrow = new Date(nowInMs() + 24 * 3_600_000).toISOString().slice(0, 10);
  for (const job of store.between(jobs, account, 'date', ['', tomorrow]))
    beginByTheClock(store, account, job);
}

/** Whether an answer is missing that the job's list demands before a pro may finish. */
export function lacksAnswers(store: Store, account: number, { id }: { id: number }): boolean {
  if (!findJob(store, account, id).checklist?.demands_fields) return false;
  return store
    .where(jobToDos, account, 'job_id', id)
    .some(({ options }) => options.some((field) => !field.value?.trim() && !field.json_value?.length));
}

const emptyField = (field: ToDoField, position: number): JobToDoField => ({
  required: false,
  allowed_values: [],
  ...field,
  id: position + 1,
  value_type: field.name === 'Take Photo' ? 'photo' : field.name === 'Take Photos' ? 'photos' : 'text',
  value: null,
  json_value: null,
  customer_value: null,
});

/** The job's rooms as they are sent. Empty before the work has begun. */
export function showRooms(store: Store, account: number, job: { id: number }): JobToDoRoom[] {
  beginByTheClock(store, account, findJob(store, account, job.id));
  const toDos = Map.groupBy(store.where(jobToDos, account, 'job_id', job.id), ({ room_id }) => room_id);
  return store.where(jobRooms, account, 'job_id', job.id).map(({ id, name, category }): JobToDoRoom => ({
    id,
    name,
    category,
    before_after_photos: [],
    todos: (toDos.get(id) ?? []).map(
      ({ id, title, note, important, performance, customer_performance, options }): JobToDo => ({
        id,
        job_task_id: id,
        title,
        note,
        important,
        performance,
        customer_performance,
        options: options.map(showField),
      }),
    ),
  }));
}

function showField(field: JobToDoField): ToDoOption {
  const { id, name, notes, required, allowed_values, value_type, value, json_value, customer_value } = field;
  return { id, name, notes, required, allowed_values, value_type, value, json_value, customer_value };
}
