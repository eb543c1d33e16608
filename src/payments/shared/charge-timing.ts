import { errorMessage } from '~/core/http/api-error';

// Not translated: the back end's words.
const TOO_EARLY = 'You are not allowed to change to charge after';

/** Whether the settings refused to charge after jobs because the account has never booked a job. */
export const isBeforeFirstBooking = (error: unknown): boolean => errorMessage(error) === TOO_EARLY;
