/*
 * Takes one `CodeField` through a lost session, a new sign-in and a mistyped code, with `find` as
 * a mock that counts the requests.
 */
import { TestBed } from '@angular/core/testing';
import { ApiError, TOKEN_INVALID } from '~/core/http/api-error';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { CodesService } from '~/payments/shared/codes-service';
import { CodeField } from './code-field';

it('a code waits for the next sign-in, and one that was refused is not asked for again', async () => {
  const applied = { code: 'FRIEND', gift: { code: 'FRIEND', amount: 1000 } };
  // Answers in this order: the session has ended, the code is valid, and from then on no code
  // exists.
  const find = vi
    .fn()
    .mockRejectedValueOnce(new ApiError(TOKEN_INVALID, 401, 401, {}))
    .mockResolvedValueOnce(applied)
    .mockRejectedValue(new ApiError('This code does not exist.', 404, 404, {}));
  TestBed.configureTestingModule({
    providers: [
      { provide: CodesService, useValue: { find } },
      { provide: Viewer, useValue: { accountId: () => 1 } },
    ],
  });
  const field = TestBed.runInInjectionContext(() => new CodeField());

  field.control.setValue('FRIEND');
  TestBed.inject(AuthState).hasEnded.set(true);
  // A 401 says nothing about the code, so `settle()` rejects and the field shows no error.
  await expect(field.settle()).rejects.toThrow(TOKEN_INVALID);
  expect([field.applied(), field.error()]).toEqual([undefined, '']);
  TestBed.inject(AuthState).hasEnded.set(false);
  // Runs the field's effect, which checks the code again now that `hasEnded` is false.
  TestBed.tick();
  await vi.waitFor(() => expect(field.applied()).toEqual(applied));

  field.control.setValue('FREIND');
  await field.settle();
  await field.settle();
  expect(field.error()).toBe('This code does not exist.');
  // One request failed, one succeeded and one was refused; the second `settle()` reused the
  // refusal.
  expect(find).toHaveBeenCalledTimes(3);
});
