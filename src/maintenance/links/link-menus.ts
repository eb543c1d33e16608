import type { LinkEntry } from './link-entries';

export type LinkMenuKind = 'people' | 'jobs' | 'assets' | 'tasks';

interface LinkMenu {
  label: string;
  /** A text with fewer characters than `shortest` does not narrow the list. */
  search?: { placeholder: string; noMatch: string; delay: number; shortest: number };
  loading?: string;
  none?: string;
  add?: string;
}

export const LINK_MENUS: Record<LinkMenuKind, LinkMenu> = {
  people: { label: 'Members' },
  jobs: {
    label: 'Jobs',
    search: { placeholder: 'Search jobs', noMatch: 'No results', delay: 300, shortest: 2 },
    loading: 'Loading jobs...',
    none: 'No jobs booked',
    add: 'Add Job',
  },
  assets: {
    label: 'Assets',
    search: { placeholder: 'Search assets', noMatch: 'No results', delay: 300, shortest: 2 },
    loading: 'Loading assets...',
    none: 'No assets added',
    add: 'Add Asset',
  },
  tasks: {
    label: 'Tasks',
    search: { placeholder: 'Search tasks', noMatch: 'No tasks match your search', delay: 0, shortest: 1 },
    none: 'No tasks for this property',
    add: 'Add New Task',
  },
};

export function searchEntries<Entry extends LinkEntry>(
  entries: readonly Entry[],
  text: string,
  shortest = 1,
): readonly Entry[] {
  if (text.length < shortest) return entries;
  const wanted = text.toLowerCase();
  return entries.filter(({ name, detail, keywords }) =>
    [name, detail, keywords].some((part) => part?.toLowerCase().includes(wanted)),
  );
}
