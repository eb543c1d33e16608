import { z } from 'zod';
import { accepted, fail, refusal, type Call } from './http.ts';

/**
 * The checked query. The schema names the parameters as they are in the address. An empty parameter counts as missing.
 *
 *     const wish = query(c, z.object({ address_id: id, 'filters[period[start_date]]': day.optional() }));
 */
export function query<Schema extends z.ZodObject>(c: Call, schema: Schema): z.output<Schema> {
  const values = Object.keys(schema.shape).map((name) => [name, takeParameter(c, name)]);
  return accepted(z.safeParse(schema, Object.fromEntries(values), { error: refusal }));
}

/** Several values, sent as `name=1,2`, as `name=1&name=2` or as `name[]=1&name[]=2`. */
export const listOf = <Item extends z.ZodType>(item: Item) =>
  z.preprocess(
    (value) => (typeof value === 'string' ? value.split(',').filter(Boolean) : value),
    z.array(item),
  );

export const count = z.coerce.number().int().min(0).max(100_000);
export const day = z.iso.date();
/** A time as "HH:mm". */
export const clock = z.iso.time({ precision: -1 });
export const flag = z.stringbool();

/** The parameter's value. Several values are joined by ",". From now on the parameter counts as applied. */
export function takeParameter(c: Call, name: string): string | undefined {
  c.var.takenParameters.add(name);
  const plain = c.req.query(name) === undefined ? [] : c.req.queries(name);
  return [plain, c.req.queries(`${name}[]`)].flat().filter(Boolean).join(',') || undefined;
}

/** The query's `filters[…]` that have a value, and that no code has read yet. */
export function openFilters(c: Call): string[] {
  const names = Object.entries(c.req.queries())
    .filter(([name, values]) => name.startsWith('filters[') && values.some(Boolean))
    .map(([name]) => name.replace(/\[\]$/, ''));
  return [...new Set(names)].filter((name) => !c.var.takenParameters.has(name));
}

export const refuseFilter = (name: string): never => fail(422, `There is no filter "${name}" here.`);

/** Refuses reads with a filter that nothing has applied, since the client would take the answer for a filtered one. */
export async function watchFilters(c: Call, next: () => Promise<void>): Promise<void> {
  await next();
  const [ignored] = openFilters(c);
  if (ignored && c.req.method === 'GET' && c.res.ok) {
    await c.res.body?.cancel();
    refuseFilter(ignored);
  }
}
