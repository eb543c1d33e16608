import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { Events } from '../events.ts';
import { passTime } from '../passing-time.ts';
import { accounts } from '../records/account.ts';
import { notifications } from '../records/notification.ts';
import { Sample, type SampleContext } from '../sample.ts';
import { kind, platform, type Store } from '../store.ts';
import { hoursAgo } from './place.ts';

export { signIns } from './account.ts';

const folder = new URL('./', import.meta.url);
const files = () =>
  readdirSync(folder)
    .filter((file) => file.endsWith('.ts'))
    .sort();

/** The version of the sample files that filled a store. */
export const sampleEditions = kind<{ hash: string }>('sample-edition');

function currentEdition(): string {
  const hash = createHash('sha256');
  for (const file of files()) hash.update(readFileSync(new URL(file, folder)));
  return hash.digest('hex');
}

export const hasCurrentSamples = (store: Store): boolean =>
  store.list(sampleEditions, platform)[0]?.hash === currentEdition();

/** Fills an empty store with all samples that the files of this folder export. */
export async function addSamples(store: Store): Promise<void> {
  const modules = await Promise.all(files().map((file) => import(`./${file}`) as Promise<object>));
  const samples = modules
    .flatMap((exported) => Object.values(exported))
    .filter((value) => value instanceof Sample);

  const added = new Map<Sample<unknown>, unknown>();
  const context: SampleContext = {
    store,
    events: new Events(store),
    need<Named>(sample: Sample<Named>) {
      if (!added.has(sample)) added.set(sample, sample.add(context));
      return added.get(sample) as Named;
    },
  };
  store.transaction(() => {
    for (const sample of samples) context.need(sample);
    for (const account of store.ids(accounts, platform)) passTime(context, account);
    // Notifications that are older than a day count as read.
    const yesterday = hoursAgo(24);
    for (const { id, owner, created_at } of store.everywhere(notifications))
      if (created_at < yesterday) store.update(notifications, owner, id, { unread_by: [] });
    store.create(sampleEditions, platform, { hash: currentEdition() });
  });
}
