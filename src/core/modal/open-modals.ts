import { computed, signal } from '@angular/core';

let moment = 0;
const openings = signal<readonly number[]>([]);

/** Moments count up, so that what began before a modal opened can be told from what began inside it. */
export function nextMoment(): number {
  return ++moment;
}

/** The moment at which the newest open modal opened; 0 without one. */
export const newestModalOpening = computed(() => openings().at(-1) ?? 0);

/** What lies below a modal cannot be used. */
export const isModalOpen = computed(() => openings().length > 0);

/** Notes an open modal; call the result when it closes. */
export function noteOpenModal(): () => void {
  const opening = nextMoment();
  openings.update((others) => [...others, opening]);
  return () => openings.update((others) => others.filter((other) => other !== opening));
}
