import { z } from 'zod';
import { body, fail, text, type App, type Call } from './http.ts';
import { count, listOf, openFilters, query, refuseFilter, takeParameter } from './query.ts';
import type { Role } from './records/account.ts';
import { signedIn, type Session } from './session.ts';
import type { Change, Kind, Stored } from './store.ts';

export interface Shown<T extends object> {
  /** How a record is sent. By default as it is stored. */
  view?: (record: Stored<T>, session: Session) => object;
  /** Fields that are only sent if `includes` names them. */
  includes?: Record<string, (record: Stored<T>, session: Session) => unknown>;
  /**
   * Special filters, by the name in `filters[name]`, such as "period[end_date]". Other filters compare the field with
   * this name.
   */
  filters?: Record<string, (record: Stored<T>, values: string[], session: Session) => boolean>;
  /** Query parameters outside `filters[…]` that also filter by the field with their name. */
  parameters?: string[];
  order?: (a: Stored<T>, b: Stored<T>) => number;
}

interface Resource<T extends object, Fields extends z.ZodObject> extends Shown<T> {
  kind: Kind<T>;
  /** What clients may write. Without fields, the resource is read-only. */
  fields?: Fields;
  /** Makes a new record from the client's input. Only needed if the back end adds something. */
  create?: (input: z.output<Fields>, session: Session) => T;
  /** Makes the change. Fields that the client left out stay as they are. */
  update?: (input: Partial<z.output<Fields>>, record: Stored<T>, session: Session) => Change<T>;
  /** By default everybody who sees the record may write. */
  writers?: Role[];
}

/** Serves the records of one kind at a path: list, read, create, change and delete. */
export function resource<T extends object, Fields extends z.ZodObject>(
  app: App,
  path: string,
  { kind, fields, create, update, writers = ['owner', 'admin', 'member'], ...shown }: Resource<T, Fields>,
): void {
  const one = `${path}/:id{[0-9]+}` as const;

  app.get(path, (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(kind), shown);
  });
  app.get(one, (c) => {
    const session = signedIn(c);
    return send(c, session, find(session, kind, c.req.param('id')), shown);
  });
  if (!fields) return;

  const writer = (c: Call): Session => {
    const session = signedIn(c);
    session.only(...writers);
    return session;
  };
  app.post(path, async (c) => {
    const session = writer(c);
    const input = await body(c, fields);
    const record = create ? create(input, session) : (input as object as T);
    checkProperty(session, record);
    return send(c, session, session.store.create(kind, session.account.id, record), shown);
  });
  app.put(one, async (c) => {
    const session = writer(c);
    const input = (await body(c, fields.partial())) as Partial<z.output<Fields>>;
    const { id } = find(session, kind, c.req.param('id'));
    const changed = session.store.update(kind, session.account.id, id, (record) => {
      const change = update ? update(input, record, session) : (input as Change<T>);
      checkProperty(session, change);
      return change;
    });
    return send(c, session, changed ?? find(session, kind, String(id)), shown);
  });
  app.delete(one, (c) => {
    const session = writer(c);
    session.store.remove(kind, session.account.id, find(session, kind, c.req.param('id')).id);
    return c.body(null, 204);
  });
}

/** The record with this id, if the user sees it. Otherwise the call fails. */
export function find<T extends object>(session: Session, kind: Kind<T>, id: string | number): Stored<T> {
  return session.get(kind, Number(id)) ?? fail(404, 'This record does not exist any more.');
}

function checkProperty(session: Session, record: object): void {
  if (!session.sees(record)) fail(422, 'This property does not exist any more.');
}

const names = listOf(text).default([]);
const recordQuery = z.object({ includes: names });
const listQuery = recordQuery.extend({ fields: names, page: count.optional(), per_page: count.optional() });

export function send<T extends object>(c: Call, session: Session, record: Stored<T>, shown: Shown<T> = {}) {
  return c.json(show(record, session, shown, query(c, recordQuery).includes));
}

/**
 * Sends the records that the query asks for: filtered, in pages, with the fields and includes that it names. The route
 * itself applies the filters that it has read with `query`.
 */
export function sendList<T extends object>(
  c: Call,
  session: Session,
  records: readonly Stored<T>[],
  shown: Shown<T> = {},
) {
  const { includes, fields, ...paging } = query(c, listQuery);
  const wishes = filters(c, session, shown);
  const matching = records.filter((record) => wishes.every((fits) => fits(record)));
  if (shown.order) matching.sort(shown.order);

  const size = paging.per_page || matching.length;
  const page = paging.page || 1;
  c.header('X-Total-Records', String(matching.length));
  c.header('X-Total-Pages', String(size && Math.ceil(matching.length / size)));

  const wanted = new Set([...fields, ...includes]);
  const list = matching.slice((page - 1) * size, page * size).map((record) => {
    const whole = show(record, session, shown, includes);
    return fields.length
      ? Object.fromEntries(Object.entries(whole).filter(([name]) => wanted.has(name)))
      : whole;
  });
  return c.json(list);
}

function show<T extends object>(
  record: Stored<T>,
  session: Session,
  { view, includes = {} }: Shown<T>,
  wanted: string[],
): object {
  const included = Object.entries(includes).filter(([name]) => wanted.includes(name));
  return {
    ...(view?.(record, session) ?? record),
    ...Object.fromEntries(included.map(([name, include]) => [name, include(record, session)])),
  };
}

function filters<T extends object>(
  c: Call,
  session: Session,
  shown: Shown<T>,
): ((record: Stored<T>) => boolean)[] {
  const special = new Map(Object.entries(shown.filters ?? {}));
  return [...openFilters(c), ...(shown.parameters ?? [])].flatMap((parameter) => {
    const values = takeParameter(c, parameter)?.split(',').filter(Boolean) ?? [];
    if (!values.length) return [];
    const name = /^filters\[(.+)\]$/.exec(parameter)?.[1] ?? parameter;
    const own = special.get(name);
    if (own) return [(record) => own(record, values, session)];
    if (!/^\w+$/.test(name) || name in Object.prototype) refuseFilter(parameter);
    // "address_ids" filters by "address_id", and "ids" by "id".
    const field = name.replace(/(?<=^|_)ids$/, 'id');
    return [(record) => values.includes(String((record as Record<string, unknown>)[field]))];
  });
}
