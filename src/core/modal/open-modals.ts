import { computed, signal } from '@angular/core';

let moment = 0;
const openings = signal<readonly number[]>([]);

/** Counts up, to tell what began before a modal opened from what began inside it. */
export function nextMoment(): number {
  return ++moment;
}

/** When the newest open modal opened; 0 without an open modal. */
export const newestModalOpening = computed(() => openings().at(-1) ?? 0);

/** Whether a modal is open. Nothing below it can be used then. */
export const isModalOpen = computed(() => openings().length > 0);

/** Call the result when the modal closes. */
export function noteOpenModal(): () => void {
  const opening = nextMoment();
  openings.update((others) => [...others, opening]);
  return () => openings.update((others) => others.filter((other) => other !== opening));
}
