import { ApiError, errorMessage, isUnanswered } from '~/core/http/api-error';

/** The sign-in has succeeded, but the account could not be read. */
export class AccountLoadError extends Error {
  constructor(cause: unknown) {
    super('Failed to load account. Please try again.', { cause });
  }
}

/** Names a bad connection, since the person can do something about it. Returns `text` for any other failure. */
export function failureText(error: unknown, text: string): string {
  return isUnanswered(error) ? errorMessage(error) : text;
}

/** Like `failureText`, but prefers an explanation by the back end or the failure itself. */
export function refusalText(error: unknown, text: string): string {
  const isExplained = error instanceof ApiError || error instanceof AccountLoadError;
  return (isExplained && error.message) || failureText(error, text);
}

/** The statuses of a wrong e-mail address or password. Others are about the application or the number of tries. */
const WRONG_CREDENTIALS = [400, 401, 404, 422];

/** For a sign-in with e-mail address and password. */
export function signInFailureText(error: unknown): string {
  if (!(error instanceof ApiError)) return errorMessage(error);
  if (error.err['has_homekeeper_account'])
    return 'This account is for service providers. Please use the VESK for Pros app.';
  const isWrong = WRONG_CREDENTIALS.includes(error.status) && error.err['error'] !== 'invalid_client';
  return isWrong ? 'Invalid email or password. Please try again.' : errorMessage(error);
}

export const isEmailTaken = (error: unknown): boolean =>
  errorMessage(error) === 'Email has already been taken';
