import type { BookingDraft } from '../../shared/sending/booking-draft';
import { type BookingFormAnswers, buildJobRequest, withAnswers } from '../booking-payloads';
import { type BookingType, buildBooking } from '../booking-types';
import { areValidDays } from '../day-ranges/day-ranges';
import { isCompleteWindow } from '../times/window-rules';
import type { CategoryChoices } from './category-choices';

/**
 * The draft for the person's choices: an assignment, a job request or a request to one pro. Undefined while a field is
 * wrong, which shows its own error. Throws if the offered days are wrong.
 */
export function draftOf(
  choices: CategoryChoices,
  answers: BookingFormAnswers,
  note: Pick<BookingDraft, 'note' | 'formerNote'>,
): BookingDraft | undefined {
  const [addressId, pro, service] = [choices.list()?.addressId, choices.pro(), choices.service()];
  if (!addressId || !pro || !service) return undefined;
  const frequency = choices.frequency();
  const order = { addressId, serviceTypeKey: service.key, frequency };
  const replaces = choices.replaced;
  const bookingType: BookingType | undefined =
    replaces && (replaces.planId ? 'reschedule_plan' : 'reschedule_job');
  const base = {
    addressId,
    service,
    replaces,
    bookingType,
    // Plans have no note, but a plan whose first job replaces another one keeps that job's note.
    ...((frequency === 'once' || choices.movedBookingId) && note),
  };

  if (pro.kind === 'agent') {
    const window = choices.window();
    if (!isCompleteWindow(window)) return undefined;
    return { ...base, kind: 'request', body: withAnswers(buildJobRequest({ ...order, window }), answers) };
  }
  if (choices.tab() === 'assign') {
    const dates = choices.starts().map((start) => ({ ...start, homekeeper_ids: [pro.id] }));
    if (dates.some(({ date, time }) => !date || !time)) return undefined;
    const body = buildBooking('add_job', { ...order, dates, hkRating: 'specific_hk', ratingChosen: false });
    return { ...base, kind: 'booking', pro, body: withAnswers(body, answers) };
  }
  const days = choices.days();
  if (!days.length) throw new Error('Please select at least one time.');
  if (!areValidDays(choices.rangeRules(), days)) {
    throw new Error('One or more time ranges cannot fit the length of the job.');
  }
  const body = {
    address_id: addressId,
    frequency,
    homekeeper_id: pro.id,
    service_type_key: service.key,
    request_time_blocks: days,
    booking_form: answers,
  };
  return { ...base, kind: 'pro_request', pro, body: withAnswers(body) };
}
