import { type Signal, computed, signal } from '@angular/core';
import type { PropertyStanding } from './property-standing';

type Figure = 'attention' | 'jobs' | 'arrivals';

const FIGURES: Record<Figure, { label: string; count: (standing: PropertyStanding) => number }> = {
  attention: { label: 'Need attention', count: ({ alert }) => Number(alert !== null) },
  jobs: { label: 'Jobs today', count: ({ jobs }) => jobs },
  arrivals: { label: 'Check-ins', count: ({ hasArrival }) => Number(hasArrival) },
};

/** Sums up where things stand at the properties, and narrows them down by that and by name, for list and map alike. */
export class PropertyFilter {
  readonly figure = signal<Figure | null>(null);
  readonly searchText = signal('');

  readonly figures = computed(() => {
    const hasGuests = this.all().some((standing) => standing.hasGuests);
    const keys: Figure[] = hasGuests ? ['attention', 'jobs', 'arrivals'] : ['attention', 'jobs'];
    return keys.map((key) => {
      const { label, count } = FIGURES[key];
      return { key, label, count: this.all().reduce((sum, standing) => sum + count(standing), 0) };
    });
  });

  /** What wants a hand first. */
  readonly found = computed(() => {
    const figure = this.figure();
    const words = this.searchText().trim().toLowerCase();
    return this.all()
      .filter((standing) => !figure || FIGURES[figure].count(standing) > 0)
      .filter(({ name, city }) => `${name} ${city}`.toLowerCase().includes(words))
      .sort((a, b) => rank(a) - rank(b));
  });

  constructor(readonly all: Signal<readonly PropertyStanding[]>) {}

  /** A second press shows all again. */
  toggle(figure: Figure): void {
    this.figure.update((current) => (current === figure ? null : figure));
  }
}

/** What wants a hand, something on today, all quiet. */
function rank({ alert, jobs, hasArrival }: PropertyStanding): number {
  return alert?.rank ?? (jobs || hasArrival ? 10 : 11);
}
