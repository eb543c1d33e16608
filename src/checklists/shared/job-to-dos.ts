import { translate } from '~/core/translation/translation-service';
import type { JobToDo, ToDoMark, ToDoOption } from '~/models/job-to-do-room';

// Not translated: the back end's titles of the to-dos for photos and videos before and after a job.
const INSPECTION_TITLES = ['Take Before Photo', 'Take After Photo', 'Take Before Video', 'Take After Video'];

export const isInspection = ({ title }: Pick<JobToDo, 'title'>): boolean => INSPECTION_TITLES.includes(title);

/** Copies rooms or cards and adds their `icon`: the category, for bedrooms and bathrooms with a number. */
export function buildRoomIcons<Room extends { category: string | null }>(
  rooms: readonly Room[],
): (Room & { icon: string | null })[] {
  const counts = { bedroom: 0, bathroom: 0 };
  return rooms.map((room) => {
    const { category } = room;
    const isCounted = category === 'bedroom' || category === 'bathroom';
    return { ...room, icon: isCounted ? `${category}_${++counts[category]}` : category };
  });
}

export function getToDoIcon(mark: ToDoMark): string {
  if (mark === 'performed') return 'assets/img/to-do-done.svg';
  return mark === 'not_performed' ? 'assets/img/to-do-not-done.svg' : 'assets/img/to-do-not-marked.svg';
}

export function getToDoTooltip(mark: ToDoMark): string {
  if (mark === 'performed') return translate('Marked as performed by pro');
  return translate(mark === 'not_performed' ? 'Marked as not performed by pro' : 'Not marked by pro');
}

/** The customer's mark, else the pro's. */
export const shownMark = (toDo: JobToDo): ToDoMark => toDo.customer_performance || toDo.performance || null;

/** The customer's mark after a press. Null brings back the pro's mark, and is skipped if this would change nothing. */
export function nextMark(toDo: JobToDo): ToDoMark {
  const shown = shownMark(toDo);
  if (shown === 'performed') return 'not_performed';
  return shown === 'not_performed' && toDo.performance !== 'not_performed' ? null : 'performed';
}

/** The customer's entry in a field, even if emptied, else the pro's. Empty if there is neither. */
export const valueOf = (option: ToDoOption): string | string[] =>
  option.customer_value ?? [option.json_value, option.value].find((value) => String(value ?? '')) ?? '';

export const valueText = (option: ToDoOption): string => [valueOf(option)].flat().join(', ');

/** The ticked choices of a field with check boxes. */
export function tickedChoices(option: ToDoOption): string[] {
  const value = valueOf(option);
  return Array.isArray(value) ? value : String(value).split(', ');
}

export function choicesOf({ allowed_values }: ToDoOption): string[] {
  if (typeof allowed_values === 'string') return allowed_values.split(',').map((choice) => choice.trim());
  return (allowed_values ?? []).map((choice) =>
    typeof choice === 'string' ? choice : (choice?.viewValue ?? choice?.value ?? ''),
  );
}

/** The addresses of a field's photos. The customer's list replaces `json_value`, but not `value`. */
export function photosOf({ value, json_value, customer_value }: ToDoOption): string[] {
  const photos = [value, listIn(customer_value) ?? json_value].flat();
  return [...new Set(photos.filter((url): url is string => !!url))];
}

function listIn(json: string | null | undefined): string[] | null {
  try {
    const list: unknown = JSON.parse(json ?? '');
    return Array.isArray(list) ? list.filter((entry) => typeof entry === 'string') : null;
  } catch {
    return null;
  }
}
