const SECRET_SEGMENTS = /\b(login|password-recovery)\/[^/?#\s'"]+/g;
const SECRET_PARAMETERS = /([?&])(code|token|access_token)=[^&#\s'"]+/g;
/** Secrets: a UUID alone opens a shared job, a bill or a proposal. */
const UUIDS = /([/=])[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}/gi;

/**
 * Makes an address, or a text with addresses, safe for analytics, error reporting and the session collector: what signs
 * somebody in or opens a record is replaced by its name ("/login/:token", "/bill/:uuid").
 */
export function outgoingAddress(address: string): string {
  return address
    .replace(SECRET_SEGMENTS, '$1/:token')
    .replace(SECRET_PARAMETERS, '$1$2=:$2')
    .replace(UUIDS, '$1:uuid');
}

/** Like `outgoingAddress`, for all texts and field names of a record. */
export function outgoingRecord<T>(value: T): T {
  if (typeof value === 'string') return outgoingAddress(value) as T;
  if (Array.isArray(value)) return value.map(outgoingRecord) as T;
  if (value === null || typeof value !== 'object' || Object.getPrototypeOf(value) !== Object.prototype)
    return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, entry]) => [outgoingAddress(key), outgoingRecord(entry)]),
  ) as T;
}
