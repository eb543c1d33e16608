import {
  DestroyRef,
  PendingTasks,
  type Signal,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { skipToken } from '@tanstack/query-core';
import { PageVisibility } from '../navigation/page-visibility';

interface Observer<Options, Result> {
  setOptions(options: Options): void;
  getOptimisticResult(options: Options): Result;
  getCurrentResult(): { isFetching: boolean };
  subscribe(listener: () => void): () => void;
}

/** The options of an observer that has nothing to read. */
export const NOTHING = {
  queryKey: ['nothing'] as readonly unknown[],
  queryFn: skipToken as typeof skipToken,
};

/** What an observer sees, as a signal, until the component or service ends. Only for `query()` and `pagedQuery()`. */
export function observed<Options, Result>(
  observer: Observer<NoInfer<Options>, Result>,
  options: Signal<Options>,
): Signal<Result> {
  const changes = signal(0);

  // Tests wait until the application is stable, which it is only once the data have come.
  const pendingTasks = inject(PendingTasks);
  let endTask: (() => void) | undefined;
  const follow = () => {
    changes.update((count) => count + 1);
    if (observer.getCurrentResult().isFetching) endTask ??= pendingTasks.add();
    else endTask = void endTask?.();
  };

  let stop: (() => void) | undefined;
  const observe = () => {
    observer.setOptions(options());
    stop ??= observer.subscribe(follow);
    follow();
  };
  effect(() => {
    options();
    untracked(observe);
  });
  // Effects of a hidden page do not run, so `listen` calls `observe`.
  const stopListening = inject(PageVisibility, { optional: true })?.listen(observe);

  inject(DestroyRef).onDestroy(() => {
    stopListening?.();
    stop?.();
    endTask?.();
  });

  // Reads the cache by the present key: the observer learns of a new key only in the effect.
  return computed(() => {
    changes();
    return observer.getOptimisticResult(options());
  });
}
