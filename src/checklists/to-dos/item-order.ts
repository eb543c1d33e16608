import { type CardItem, type ItemRef, isVideoToDo } from '../card-items';

export const keyOf = ({ type, id }: ItemRef): string => `${type} ${id}`;

export const isListed = (item: CardItem): boolean => item.type !== 'task' || !isVideoToDo(item.record);

/** A copy of `all` in the order of `keys`. New items, whose key is missing there, come last. */
export function inOrder<T, Key>(
  all: readonly T[],
  keys: readonly Key[] | undefined,
  key: (one: T) => Key,
): T[] {
  const places = new Map(keys?.map((known, place) => [known, place]));
  const placeOf = (one: T) => places.get(key(one)) ?? places.size;
  return all.toSorted((a, b) => placeOf(a) - placeOf(b));
}

/** All items of a card after a person has moved the listed ones. Hidden items keep their places. */
export function withHidden(all: readonly CardItem[], moved: readonly CardItem[]): CardItem[] {
  const next = [...moved];
  return all.map((item) => (isListed(item) ? (next.shift() ?? item) : item));
}
