import type { BackEnd } from '../http.ts';
import { beginChecklist } from '../jobs/checklist.ts';
import { markToDo } from '../outside/pros-at-work.ts';
import { uploadJobFile } from '../outside/pros-photos.ts';
import { bookings } from '../records/booking.ts';
import { checklists, type Checklist, type ToDoField } from '../records/checklist.ts';
import { timeJob, type Job } from '../records/job.ts';
import { Sample } from '../sample.ts';
import type { Stored } from '../store.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';

const turnover: Checklist['cards'] = [
  {
    name: 'Kitchen',
    category: 'kitchen',
    tasks: [
      { title: 'Wipe counters and stove', is_important: true },
      {
        title: 'Restock supplies',
        options: [
          { name: 'Take Inventory', notes: 'Count # of coffee pods', required: true },
          { name: 'Checkbox(es)', notes: 'What was refilled?', allowed_values: ['Soap', 'Sponges', 'Salt'] },
        ],
      },
      { title: 'Clean the oven', note: 'Only when it was used.' },
    ],
  },
  {
    name: 'Main Bedroom',
    category: 'bedroom',
    tasks: [
      { title: 'Change the linens', options: [{ name: 'Take Photo', notes: 'The made bed' }] },
      {
        title: 'Look for things left behind',
        options: [{ name: 'Text Area', notes: 'What did you find?' }],
      },
    ],
  },
  {
    name: 'Bathroom',
    category: 'bathroom',
    tasks: [
      {
        title: 'Scrub the shower',
        options: [{ name: 'Select', notes: 'State of the grout', allowed_values: ['Good', 'Worn', 'Moldy'] }],
      },
      { title: 'Hang fresh towels', options: [{ name: 'Take Photos', notes: null }] },
    ],
  },
];

const everyday: Checklist['cards'] = [
  {
    name: 'Kitchen',
    category: 'kitchen',
    tasks: [{ title: 'Wipe counters' }, { title: 'Take out the trash' }],
  },
  {
    name: 'Living Room',
    category: 'living_room',
    tasks: [{ title: 'Dust the shelves' }, { title: 'Vacuum' }],
  },
];

export const sampleChecklists = new Sample(({ store, need }) => {
  const add = (
    owner: 'rental' | 'regular',
    title: string,
    cards: Checklist['cards'],
    before_after_photos_state: Checklist['before_after_photos_state'] = 'inactive',
  ) =>
    store.create(checklists, need(sampleAccounts)[owner].account_id, {
      title,
      description: null,
      before_after_photos_state,
      block_complete_on_missing_fields: false,
      default_list_settings: [],
      address_ids: Object.values(need(sampleProperties)[owner]).map(({ id }) => id),
      cards,
    });
  return {
    rental: {
      turnover: add('rental', 'Turnover Checklist', turnover, 'photo'),
      midStay: add('rental', 'Mid-Stay Refresh', everyday),
    },
    regular: { weekly: add('regular', 'Weekly Cleaning', everyday) },
  };
});

/**
 * Gives a job the checklist, and its pros do the first so many to-dos, all unless said; they leave out the third.
 * Call it before the job is reported as done.
 */
export function workThrough(
  backEnd: BackEnd,
  account: number,
  job: Stored<Job>,
  list: Stored<Checklist>,
  count = Infinity,
): void {
  const { store } = backEnd;
  store.update(bookings, account, job.booking_id, { task_list: { id: list.id, title: list.title } });
  beginChecklist(store, account, job);
  const at = timeJob(store, account, job).start.plus({ minutes: 20 }).toJSDate().toISOString();
  const photo = (motif: number) => uploadJobFile(backEnd, account, { job_id: job.id, motif, at });
  const answer = ({ name, allowed_values = [] }: ToDoField) => {
    if (name === 'Take Photo') return photo(0);
    if (name === 'Take Photos') return [photo(3), photo(4)];
    if (name === 'Text Area') return 'A phone charger, now in the hall closet.';
    return allowed_values.slice(0, name === 'Select' ? 1 : 2).join(', ') || '12';
  };
  const toDos = list.cards.flatMap(({ tasks }) => tasks).slice(0, count);
  for (const [position, { title, options = [] }] of toDos.entries()) {
    const performance = position === 2 ? 'not_performed' : 'performed';
    markToDo(backEnd, account, { job_id: job.id, title, performance, values: options.map(answer) });
  }
}
