import { TimeoutError } from 'rxjs';

const GENERAL_MESSAGE = 'Something went wrong. Please try again.';
const OFFLINE_MESSAGE = 'No connection. Please check your internet and try again.';
const MISSING_CODE_MESSAGE = 'This could not be loaded. Please check your internet and reload the page.';
const TIMEOUT_MESSAGE = 'There was a timeout error. Most of the time this means a bad internet connection.';

// Not translated: the back end's own words, which nobody gets to see.
/** The message when a session has ended. */
export const TOKEN_INVALID = 'The access token is invalid';

/** The failure of a call that the back end refused or never answered. */
export class ApiError extends Error {
  override readonly name = 'ApiError';

  constructor(
    /** The message for people; empty if the back end gave none. */
    message: string,
    /** HTTP status, 0 when no answer came. */
    readonly status: number,
    /** The back end's own code, or else the HTTP status. */
    readonly code: number | string,
    /** The whole body of the answer, empty if it was not a record. */
    readonly err: Readonly<Record<string, unknown>>,
  ) {
    super(message);
  }
}

/**
 * The text to show for a failure of any kind; `fallback` if the failure has none of its own. Empty if the session has
 * ended: the sign-in says so, and people who come back to the page find no old failure there.
 */
export function errorMessage(error: unknown, fallback = GENERAL_MESSAGE): string {
  if (isSignedOut(error)) return '';
  if (isTimeout(error)) return TIMEOUT_MESSAGE;
  if (isMissingCode(error)) return MISSING_CODE_MESSAGE;
  if (isProgramFault(error)) return fallback;
  if (error instanceof ApiError && error.status === 0) return OFFLINE_MESSAGE;
  if (typeof error === 'string' && error) return error;
  const { error: inner, message } = (error ?? {}) as { error?: { message?: unknown }; message?: unknown };
  const text = inner?.message ?? message;
  return typeof text === 'string' && text ? text : fallback;
}

/** Whether a call failed because the session has ended. The same call may succeed after the next sign-in. */
export function isSignedOut(error: unknown): boolean {
  if (!(error instanceof ApiError)) return false;
  // Goes by the code in the body: other failures have the HTTP status 401 as well.
  const { code } = (error.err['error'] ?? {}) as { code?: unknown };
  return code === 401 || error.message === TOKEN_INVALID;
}

/** Whether a call failed because no answer came within its time limit. */
export function isTimeout(error: unknown): boolean {
  return error instanceof TimeoutError;
}

/** Whether no answer came. The back end may have done what it was asked for all the same. */
export function isUnanswered(error: unknown): boolean {
  return isTimeout(error) || (error instanceof ApiError && error.status === 0);
}

/** Whether a part of the application did not load, by `import()` (each browser has its own message) or `@defer`. */
export function isMissingCode(error: unknown): boolean {
  return error instanceof Error && /dynamically imported module|module script|NG0750/.test(error.message);
}

/** The failure for a part of the application that has taken too long to load. */
export function missingCode(): Error {
  return new Error('The dynamically imported module did not come in time.');
}

/** Whether the back end said no, and has done nothing. */
export function isRefusal(error: unknown): error is ApiError {
  return error instanceof ApiError && error.status >= 400 && error.status < 500;
}

/** Like `isRefusal`, but only if the same input will be refused again, even after the next sign-in. */
export function isFinalRefusal(error: unknown): error is ApiError {
  return isRefusal(error) && !isSignedOut(error);
}

/** Whether the record that a call named does not exist, or not for this account. */
export function isNotFound(error: unknown): boolean {
  return error instanceof ApiError && error.status === 404;
}

/** The failure for a record that is known to be gone without asking the back end. */
export function missingRecord(): ApiError {
  return new ApiError('This record does not exist any more.', 404, 404, {});
}

const OTHERS_RECORD = 'others_record';

/** The failure for a record of another account. A sign-in to that account opens the record. */
export function othersRecord(message: string): ApiError {
  return new ApiError(message, 404, OTHERS_RECORD, {});
}

export function isOthersRecord(error: unknown): boolean {
  return error instanceof ApiError && error.code === OTHERS_RECORD;
}

/** Whether the program or the browser failed: such messages say nothing to people. */
function isProgramFault(error: unknown): boolean {
  return [TypeError, ReferenceError, RangeError, SyntaxError, DOMException].some(
    (kind) => error instanceof kind,
  );
}
