import { titleCase } from '~/core/format/title-case';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import type { IssueReport, IssueReportType, IssueUrgency } from '~/models/issue-report';
import type { FilterGroup } from '~/ui-kit/layout/filter-tree/filter-group';
import { typeLabel, URGENCIES } from './shared/task-words';

/** An empty list lets everything pass. */
export interface TaskFilters {
  urgency: readonly IssueUrgency[];
  type: readonly number[];
  /** The ids of properties. */
  propertyName: readonly number[];
}

export const NO_FILTERS: TaskFilters = { urgency: [], type: [], propertyName: [] };

export function passesFilters(task: IssueReport, { urgency, type, propertyName }: TaskFilters): boolean {
  const isAmong = (chosen: readonly unknown[], value: unknown) => !chosen.length || chosen.includes(value);
  return (
    isAmong(urgency, task.urgency) &&
    isAmong(type, task.issue_report_type?.id) &&
    isAmong(propertyName, task.address_id)
  );
}

/** Finds the type both by its key and by the words that a card shows for it. */
export function matchesSearch(
  { title, description, issue_report_type: type }: IssueReport,
  text: string,
): boolean {
  if (!text) return true;
  const wanted = text.toLowerCase();
  const has = (part: string | null | undefined) => !!part?.toLowerCase().includes(wanted);
  return has(title) || has(description) || has(type?.name) || has(typeLabel(type));
}

export function propertyGroup<Key extends string>(
  key: Key,
  properties: readonly Address[],
): FilterGroup<Key> {
  const items = properties.flatMap(({ id, address_name, address1, color }) => {
    const name = address_name || address1;
    return name ? { value: id, name: titleCase(name), color } : [];
  });
  return { key, name: 'Property', image: 'assets/svg/home.svg', items };
}

export function taskFilterGroups(
  types: readonly IssueReportType[],
  properties: readonly Address[],
): FilterGroup<keyof TaskFilters>[] {
  return [
    {
      key: 'urgency',
      name: 'Urgency',
      image: 'assets/svg/flag.svg',
      items: URGENCIES.map(({ value, viewValue }) => ({ value, name: translate(viewValue) })),
    },
    {
      key: 'type',
      name: 'Type',
      image: 'assets/svg/shapes.svg',
      items: types.map((type) => ({ value: type.id, name: typeLabel(type) })),
    },
    propertyGroup('propertyName', properties),
  ];
}
