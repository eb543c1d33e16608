import type { BackEnd } from '../http.ts';
import { goOnWithout } from '../jobs/search.ts';
import { isUnanswered, proRequests } from '../records/pro-request.ts';
import { isBlocked, proBlocks } from '../records/pro.ts';
import type { Store } from '../store.ts';
import { endRequest, moveEverywhere, outOfUse, unranked } from './lists.ts';

/** Group managers may not block pros, because a block changes the lists of all properties. */
export const mayBlock = ['owner', 'admin'] as const;

/**
 * Blocks a pro on all present and future lists. They keep their jobs, but no request waits for their answer any more.
 */
export function blockPro(backEnd: BackEnd, account: number, homekeeper_id: number): void {
  const { store } = backEnd;
  store.transaction(() => {
    if (!isBlocked(store, account, homekeeper_id)) store.create(proBlocks, account, { homekeeper_id });
    moveEverywhere(store, account, homekeeper_id, outOfUse);
    for (const request of store.list(proRequests, account).filter(isUnanswered))
      if (request.homekeeper_id === homekeeper_id)
        endRequest(backEnd, account, request, 'because you blocked them');
    goOnWithout(backEnd, account, homekeeper_id);
  });
}

/** Unblocks a pro on all lists. They are asked again, but only after the pros with a priority. */
export function unblockPro(store: Store, account: number, homekeeper_id: number): void {
  store.transaction(() => {
    const block = store.list(proBlocks, account).find((one) => one.homekeeper_id === homekeeper_id);
    if (!block) return;
    store.remove(proBlocks, account, block.id);
    moveEverywhere(store, account, homekeeper_id, unranked);
  });
}
