import { ApiError, errorMessage, isUnanswered } from '~/core/http/api-error';

/** The sign-in has succeeded, but the account could not be read. */
export class AccountLoadError extends Error {
  constructor(cause: unknown) {
    super('Failed to load account. Please try again.', { cause });
  }
}

/** Names a bad connection, since the person can do something about it. Any other failure reads `text`. */
export function failureText(error: unknown, text: string): string {
  return isUnanswered(error) ? errorMessage(error) : text;
}

/** Like `failureText`, but if the back end or the failure itself says what is wrong, gives those words. */
export function refusalText(error: unknown, text: string): string {
  const isExplained = error instanceof ApiError || error instanceof AccountLoadError;
  return (isExplained && error.message) || failureText(error, text);
}

/** Other refusals are about the application or the number of tries: typing the password again would not help. */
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
