import type { Context, Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { z } from 'zod';
import type { Events } from './events.ts';
import type { Store } from './store.ts';

/** The keys with which the application signs its token requests, by grant type, and its uploads. */
export interface Clients extends Record<
  'password' | 'client_credentials',
  { client_id: string; client_secret: string }
> {
  uploads: { accessKeyId: string; secretAccessKey: string };
}

/** What code needs to make something happen. A request's `c.var`, a running server and a sample all provide it. */
export interface BackEnd {
  store: Store;
  events: Events;
}

interface Env {
  Variables: BackEnd & {
    clients: Partial<Clients> | undefined;
    /** Where people reach the application. Links use this address, because a request could claim any host. */
    address: string;
    takenParameters: Set<string>;
  };
}
export type App = Hono<Env>;
export type Call = Context<Env>;

export class Failure extends Error {
  readonly code: ContentfulStatusCode;
  readonly more: object;

  constructor(code: ContentfulStatusCode, message: string, more: object = {}) {
    super(message);
    this.code = code;
    this.more = more;
  }
}

/**
 * Ends the call with an error body. The application shows the message as it is. Use 401 only for an invalid access
 * token, because the application then signs out.
 */
export function fail(code: ContentfulStatusCode, message: string, more?: object): never {
  throw new Failure(code, message, more);
}

export function errorBody({ code, message, more }: Failure): object {
  return { error: { code, message }, ...more };
}

/** Refuses larger bodies. A browser only shows the answer once the body is sent, so the rest is read and dropped. */
export const limitBody = (megabytes: number, message: string) =>
  bodyLimit({
    maxSize: megabytes * 1024 * 1024,
    onError: async (c) => {
      const rest = c.req.raw.body;
      if (rest && !rest.locked) await rest.pipeTo(new WritableStream());
      return fail(413, message);
    },
  });

export const isLocal = (host: string): boolean => /^(localhost|127\.[\d.]+|\[?::1\]?)$/.test(host);

/** The decoded path of the request. */
export function plainPath(c: Call): string {
  try {
    return decodeURIComponent(new URL(c.req.url).pathname);
  } catch {
    return fail(400, 'This address is not valid.');
  }
}

/** The checked JSON body. Fields that the schema doesn't name are dropped. */
export async function body<Schema extends z.ZodType>(c: Call, schema: Schema): Promise<z.output<Schema>> {
  let json: unknown;
  try {
    json = await c.req.json();
  } catch (error) {
    if (error instanceof SyntaxError) fail(400, 'The request holds no valid JSON.');
    throw error;
  }
  return accepted(schema.safeParse(wellFormed(json), { error: refusal }));
}

const maxDepth = 64;

/** Mends texts that were cut in the middle of a character, and refuses values that are nested too deeply. */
function wellFormed(value: unknown, depth = 0): unknown {
  if (typeof value === 'string') return value.toWellFormed();
  if (typeof value !== 'object' || value === null) return value;
  if (depth === maxDepth) fail(422, 'This request is nested too deeply.');
  const inner = (item: unknown) => wellFormed(item, depth + 1);
  return Array.isArray(value)
    ? value.map(inner)
    : Object.fromEntries(Object.entries(value).map(([name, item]) => [name.toWellFormed(), inner(item)]));
}

/** The message for a wrong field. Fields that a person fills in have messages of their own. */
export const refusal = ({ path }: { path?: PropertyKey[] | undefined }): string =>
  path?.length ? `The field "${path.join('.')}" is missing or not valid.` : 'This request is not valid.';

export const accepted = <T>(result: z.ZodSafeParseResult<T>): T =>
  result.success ? result.data : fail(422, result.error.issues[0]?.message ?? refusal({}));

/** If two routes had the same method and path, only the first would answer. Guards (with `next`) may share a path. */
export function refuseTwinRoutes(app: App): void {
  const known = new Set<string>();
  for (const { method, path, handler } of app.routes) {
    if (handler.length > 1) continue;
    const route = `${method} ${path.replace(/:\w+(\{\[0-9\]\+\})?/g, ':id')}`;
    if (known.has(route)) throw new Error(`There are two routes for ${route}.`);
    known.add(route);
  }
}

/** The application writes a missing value as null. So for a field that can't be empty, null means "unchanged". */
export const given = <Schema extends z.ZodType>(schema: Schema) =>
  schema.nullish().transform((value) => value ?? undefined);

export const text = z.string().max(20_000);
/** The name of a person or thing. */
export const nameText = z.string().trim().max(200, 'Please use at most 200 characters.');
export const requiredName = (missing: string) =>
  z.string(missing).trim().min(1, missing).max(200, 'Please use at most 200 characters.');
export const optionalText = text.nullish();
export const optionalNumber = z.union([z.number(), z.literal('').transform(() => null)]).nullish();
export const optionalFlag = z.boolean().nullish();
export const id = z.coerce.number().int().positive();
export const customFields = z
  .record(z.string(), z.union([text, z.number(), z.boolean(), z.null()]))
  .nullish();
