import { computed, signal } from '@angular/core';

let moment = 0;
const openings = signal<readonly number[]>([]);

/** Counts up, so that things that began before a modal opened can be told from those that began inside it. */
export function nextMoment(): number {
  return ++moment;
}

/** The moment at which the newest open modal opened; 0 without an open modal. */
export const newestModalOpening = computed(() => openings().at(-1) ?? 0);

/** While this is true, nothing below the modal can be used. */
export const isModalOpen = computed(() => openings().length > 0);

/** Notes an open modal. Call the result when the modal closes. */
export function noteOpenModal(): () => void {
  const opening = nextMoment();
  openings.update((others) => [...others, opening]);
  return () => openings.update((others) => others.filter((other) => other !== opening));
}
