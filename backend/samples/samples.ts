import type { Store } from '../store.ts';

export async function addSamples(store: Store): Promise<void> {
  await Promise.resolve(store);
}
