import { type CardItem, type ItemRef, isVideoToDo } from '../card-items';

export const keyOf = ({ type, id }: ItemRef): string => `${type} ${id}`;

export const isListed = (item: CardItem): boolean => item.type !== 'task' || !isVideoToDo(item.record);

/** A copy in the order of the keys. What they do not name has come since, and stands at the end. */
export function inOrder<T, Key>(
  all: readonly T[],
  keys: readonly Key[] | undefined,
  key: (one: T) => Key,
): T[] {
  const places = new Map(keys?.map((known, place) => [known, place]));
  const placeOf = (one: T) => places.get(key(one)) ?? places.size;
  return all.toSorted((a, b) => placeOf(a) - placeOf(b));
}

/** All items of a card after the listed ones were moved: the hidden ones keep their places. */
export function withHidden(all: readonly CardItem[], moved: readonly CardItem[]): CardItem[] {
  const next = [...moved];
  return all.map((item) => (isListed(item) ? (next.shift() ?? item) : item));
}
