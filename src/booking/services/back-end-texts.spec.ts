import type { JobCard } from '~/models/job-card';
import { buildRequestTimeRangeList, getProRequestBody, parseRanges } from '../shared/request-texts';
import type { FixedDraft } from '../shared/sending/booking-draft';
import { cardsLike } from '../shared/sending/card-checks';
import { readNotBookable } from './not-bookable';

it.each([
  ['She is completely booked.', 'Her rate is set at a minimum of $60.', 'Fully Booked', 6000],
  ['Sorry.', 'Her rate is set at a minimum of $1,250.55 a job.', 'Raise Rates to Book', 125055],
  ['Sorry.', 'She asks for a minimum of $60.', 'No Times Available', null],
  [null, null, 'No Times Available', null],
])('reads "%s" and "%s" as %s', (text, not_bookable_reason, header, minimumRate) => {
  expect(readNotBookable({ text, not_bookable_reason, request_eligible: true })).toMatchObject({
    header,
    minimumRate,
  });
});

it('tells what was requested of a pro, and when', () => {
  const availability_request = { frequency: 'thrice_a_week', service_type_details: { name: 'Deep Clean' } };
  expect(
    getProRequestBody({ template_data: { homekeeper: { homekeeper_name: 'Ana' }, availability_request } }),
  ).toBe('You requested Ana for a Deep Clean three times a week during one of these times:');
  const times = parseRanges('08:00|08:30|13:00|23:30').map(({ start, end }) => ({
    start_time: start,
    end_time: end,
  }));
  expect(buildRequestTimeRangeList([{ date: '2098-01-06', times }])).toEqual([
    '<b>Mon Jan 6</b>: 8:00am-9:00am, 1:00pm-1:30pm, 11:30pm-12:00am',
  ]);
});

it.each(['2098-01-06T08:30', '2098-01-06 08:30:00'])('finds a booking on the card of %s', (start) => {
  const booking = { preferred_start_date: '2098-01-06', preferred_start_time: '08:30' };
  const draft = { kind: 'booking', body: { booking } } as FixedDraft;
  const card = { template: 'cleaning', template_data: { job: { start_datetime_local: start } } } as JobCard;
  expect(cardsLike(draft, [card])).toEqual([card]);
});
