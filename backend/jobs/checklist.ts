import { fail, type BackEnd } from '../http.ts';
import { bookingOf, bookings } from '../records/booking.ts';
import { checklists, type ToDoField } from '../records/checklist.ts';
import { jobRooms, jobToDos, type JobToDoField } from '../records/job-to-do.ts';
import { findOpenJob, type Job } from '../records/job.ts';
import type { Store, Stored } from '../store.ts';

/** Gives a job a checklist, or with null takes it off. What was marked on another list goes with that list. */
export function applyChecklist(
  { store }: BackEnd,
  account: number,
  { job_id, checklist_id }: { job_id: number; checklist_id: number | null },
): void {
  store.transaction(() => {
    const job = findOpenJob(store, account, job_id);
    const booking = bookingOf(store, account, job);
    if ((booking.task_list?.id ?? null) === checklist_id) return;
    const list =
      checklist_id === null
        ? null
        : (store.get(checklists, account, checklist_id) ??
          fail(422, 'This checklist does not exist any more.'));
    store.update(bookings, account, booking.id, { task_list: list && { id: list.id, title: list.title } });
    for (const { id } of store.where(jobToDos, account, 'job_id', job_id))
      store.remove(jobToDos, account, id);
    for (const { id } of store.where(jobRooms, account, 'job_id', job_id))
      store.remove(jobRooms, account, id);
    if (job.job_progress === 'in_progress') beginChecklist(store, account, job);
  });
}

/** Makes the job's copy of its checklist, unless it has one. */
export function beginChecklist(store: Store, account: number, job: Stored<Job>): void {
  const { task_list } = bookingOf(store, account, job);
  if (!task_list || store.where(jobRooms, account, 'job_id', job.id).length) return;
  const owner = { address_id: job.address_id, job_id: job.id };
  for (const { name, category, tasks } of store.get(checklists, account, task_list.id)?.cards ?? []) {
    const room = store.create(jobRooms, account, { ...owner, name, category });
    for (const { title, note = null, is_important = false, options = [] } of tasks) {
      store.create(jobToDos, account, {
        ...owner,
        room_id: room.id,
        title,
        note,
        important: is_important,
        performance: null,
        customer_performance: null,
        options: options.map(emptyField),
      });
    }
  }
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

/** The job's rooms as they are sent; none before the work has begun. */
export function showRooms(store: Store, account: number, job: { id: number }) {
  const toDos = Map.groupBy(store.where(jobToDos, account, 'job_id', job.id), ({ room_id }) => room_id);
  return store.where(jobRooms, account, 'job_id', job.id).map(({ id, name, category }) => ({
    id,
    name,
    category,
    before_after_photos: [],
    todos: (toDos.get(id) ?? []).map(
      ({ id, title, note, important, performance, customer_performance, options }) => ({
        id,
        job_task_id: id,
        title,
        note,
        important,
        performance,
        customer_performance,
        options,
      }),
    ),
  }));
}
