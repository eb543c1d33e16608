import { ApiError } from '~/core/http/api-error';
import { AccountLoadError, signInFailureText } from './failure-text';

const answer = (status: number, message: string, body = {}) => new ApiError(message, status, status, body);

it.each([
  [answer(422, 'No.'), 'Invalid email or password.'],
  [answer(422, 'No.', { has_homekeeper_account: true }), 'This account is for service providers.'],
  [answer(401, '', { error: 'invalid_client' }), 'Something went wrong.'],
  [answer(429, 'Too many tries.'), 'Too many tries.'],
  [answer(500, ''), 'Something went wrong.'],
  [new AccountLoadError(answer(404, 'Gone.')), 'Failed to load account.'],
])('blames the password for a failed sign-in only where it is wrong: %#', (error, text) => {
  expect(signInFailureText(error)).toContain(text);
});
