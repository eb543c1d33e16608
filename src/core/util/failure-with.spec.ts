import { ApiError, TOKEN_INVALID } from '../http/api-error';
import { failureWith } from './failure-with';

it('names the reason in the sentence, and shows no half sentence if the session has ended', () => {
  expect(failureWith('Not saved: {message}', new Error('This is taken.'))).toBe('Not saved: This is taken.');
  expect(failureWith('Not saved: {message}', new Error(''), 'Unknown')).toBe('Not saved: Unknown');
  expect(failureWith('Not saved: {message}', new ApiError(TOKEN_INVALID, 401, 401, {}))).toBe('');
});
