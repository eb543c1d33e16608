import { randomUUID } from 'node:crypto';
import { addList, addToDo, type NewToDo } from '../checklists/cards.ts';
import { at, now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { beginChecklist, dropChecklist } from '../jobs/checklist.ts';
import { fileAddress } from '../outside/object-storage.ts';
import { markToDo } from '../outside/pros-at-work.ts';
import { uploadJobFile } from '../outside/pros-photos.ts';
import { roomPicture } from '../pictures.ts';
import { bookings } from '../records/booking.ts';
import { sections, type Checklist, type ToDoField } from '../records/checklist.ts';
import { jobToDos } from '../records/job-to-do.ts';
import { findJob, timeJob, type Job } from '../records/job.ts';
import { photoNotes } from '../records/photo-note.ts';
import { textNotes } from '../records/text-note.ts';
import { Sample } from '../sample.ts';
import type { Store, Stored } from '../store.ts';
import { sampleAccounts } from './account.ts';

interface SamplePhoto {
  /** The caption. */
  photo: string | null;
  motif: number;
}

export interface SampleCard {
  name: string;
  items: ((NewToDo & { photos?: SamplePhoto[] }) | { text: string } | SamplePhoto)[];
}

const turnover: SampleCard[] = [
  {
    name: 'Kitchen',
    items: [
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
    items: [
      { title: 'Change the linens', options: [{ name: 'Take Photo', notes: 'The made bed' }] },
      {
        title: 'Look for things left behind',
        options: [{ name: 'Text Area', notes: 'What did you find?' }],
      },
    ],
  },
  {
    name: 'Bathroom',
    items: [
      {
        title: 'Scrub the shower',
        options: [{ name: 'Select', notes: 'State of the grout', allowed_values: ['Good', 'Worn', 'Moldy'] }],
      },
      { title: 'Hang fresh towels', options: [{ name: 'Take Photos', notes: null }] },
    ],
  },
];

const everyday: SampleCard[] = [
  {
    name: 'Kitchen',
    items: [{ title: 'Wipe counters' }, { title: 'Take out the trash' }],
  },
  {
    name: 'Living Room',
    items: [{ title: 'Dust the shelves' }, { title: 'Vacuum' }],
  },
];

/** Adds a list with its sections, and their items in this order. */
export function addSampleList(
  store: Store,
  account: number,
  list: Pick<Checklist, 'title'> & Partial<Checklist>,
  cards: SampleCard[],
): Stored<Checklist> {
  const created_at = now();
  const addPhoto = (type: string, object_id: number, { photo, motif }: SamplePhoto) => {
    const key = `checklists/${randomUUID()}.svg`;
    const photo_url = fileAddress(key);
    store.saveFile(photo_url, { type: 'image/svg+xml', body: roomPicture(motif), metadata: {} });
    const note = { photo_url, s3_photo_url_key: key, photo_note_caption: photo, created_at };
    store.create(photoNotes, account, { type, object_id, ...note });
  };
  const card_ids = cards.map(({ name, items }) => {
    const { id: object_id } = store.create(sections, account, { name });
    for (const item of items) {
      if ('photo' in item) addPhoto('group', object_id, item);
      else if ('text' in item) {
        store.create(textNotes, account, {
          type: 'address_task_group',
          object_id,
          body: item.text,
          created_at,
        });
      } else {
        const { photos = [], ...toDo } = item;
        const { id } = addToDo(store, account, object_id, { estimated_time: 5, ...toDo });
        for (const photo of photos) addPhoto('task', id, photo);
      }
    }
    return object_id;
  });
  return addList(store, account, { ...list, card_ids });
}

/** The lists of the sample jobs. */
export const sampleChecklists = new Sample(({ store, need }) => {
  const { rental, regular } = need(sampleAccounts);
  const withPhotos = { title: 'Turnover Checklist', before_after_photos_state: 'photo' } as const;
  return {
    rental: {
      turnover: addSampleList(store, rental.account_id, withPhotos, turnover),
      midStay: addSampleList(store, rental.account_id, { title: 'Mid-Stay Refresh' }, everyday),
    },
    regular: { weekly: addSampleList(store, regular.account_id, { title: 'Weekly Cleaning' }, everyday) },
  };
});

/**
 * Gives a job the checklist, and lets its pros do the first `count` to-dos, except the third. Call it before the job
 * is reported as done.
 */
export function workThrough(
  backEnd: BackEnd,
  account: number,
  job: Stored<Job>,
  list: Stored<Checklist>,
  count = Infinity,
): void {
  const { store } = backEnd;
  store.update(bookings, account, job.booking_id, { checklist_id: list.id });
  dropChecklist(store, account, findJob(store, account, job.id));
  beginChecklist(store, account, job);
  const time = timeJob(store, account, job).start.plus({ minutes: 20 }).toMillis();
  const photo = (motif: number) => at(time, () => uploadJobFile(backEnd, account, { job_id: job.id, motif }));
  const answer = ({ name, allowed_values = [] }: ToDoField) => {
    if (name === 'Take Photo') return photo(0);
    if (name === 'Take Photos') return [photo(3), photo(4)];
    if (name === 'Text Area') return 'A phone charger, now in the hall closet.';
    return allowed_values.slice(0, name === 'Select' ? 1 : 2).join(', ') || '12';
  };
  const toDos = store.where(jobToDos, account, 'job_id', job.id).slice(0, count);
  for (const [position, { title, options }] of toDos.entries()) {
    const performance = position === 2 ? 'not_performed' : 'performed';
    markToDo(backEnd, account, { job_id: job.id, title, performance, values: options.map(answer) });
  }
}
