import type { BookingDetails } from '~/models/booking-details';
import type { CustomField } from '~/integrations/shared/custom-field';
import { mayReportNoShow } from '../no-show-rule';
import { searchState } from '../pro-search/search-state';
import { customFieldRows, proEntries } from './job-facts';

const bookingWith = (fields: object, job: object = {}) =>
  ({
    booking: { current_job: { homekeepers: [], start_datetime_local: '2030-03-05T10:00', ...job } },
    address: { timezone: 'America/Los_Angeles' },
    service_type_details: { name: 'Cleaning' },
    assignment_status: 'unassigned',
    ...fields,
  }) as unknown as BookingDetails;

const quote = (id: number, first_name: string, status: string, amount?: number) => ({
  id,
  first_name,
  last_name: 'Roe',
  rates: [{ date: '2030-03-05', times: [{ time: '10:00', status, amount }] }],
});

describe('the facts of a job', () => {
  it.each([
    ['2030-03-05T18:19:59Z', false],
    ['2030-03-05T18:20:00Z', true],
  ])('let a no-show be reported at %s: %s', (now, expected) =>
    expect(mayReportNoShow('2030-03-05T10:00', 'America/Los_Angeles', Date.parse(now))).toBe(expected),
  );

  it('show the accepted quote, once, although a declined one came first', () => {
    const quotes = [quote(1, 'Dee', 'declined_by_homekeeper'), quote(2, 'Al', 'accepted_by_customer')];
    const homekeepers = quotes.map(({ first_name }) => ({ id: null, first_name }));
    expect(proEntries(bookingWith({ quotes: { quotes } }, { homekeepers }))).toMatchObject([
      { name: 'Al Roe', quoteStatus: 'accepted_by_customer', offersNoShow: false },
    ]);
  });

  it('show both pros of a job for two, each with their own answer', () => {
    const quotes = [quote(1, 'Dee', 'declined_by_homekeeper'), quote(2, 'Al', 'accepted_by_both')];
    const homekeepers = [
      { id: 2, first_name: 'Al', last_name: 'Roe' },
      { id: null, first_name: 'Dee' },
    ];
    const service_type_details = { name: 'Cleaning (2 Pros)' };
    const details = bookingWith({ quotes: { quotes }, service_type_details }, { homekeepers });
    expect(proEntries(details)).toMatchObject([
      { name: 'Al Roe', offersNoShow: true },
      { name: 'Dee Roe', quoteStatus: 'declined_by_homekeeper' },
    ]);
  });

  it("do not show one pro's decline on the card of another, who can still get messages", () => {
    const quotes = [quote(1, 'Dee', 'declined_by_homekeeper')];
    const homekeepers = [{ id: 7, first_name: 'Rosa', last_name: 'Lee' }];
    expect(proEntries(bookingWith({ quotes: { quotes } }, { homekeepers }))).toMatchObject([
      { name: 'Rosa Lee', quoteStatus: null, offersMessage: true },
    ]);
  });

  it.each([
    [[quote(1, 'A', 'offered', 9000), { id: 2, amount: 8000 }, quote(3, 'C', 'offered')], 8000],
    [[quote(1, 'A', 'offered')], null],
    [[quote(1, 'A', 'declined_by_homekeeper', 7000), quote(2, 'B', 'offered', 9000)], 9000],
  ])('find the lowest amount that is still offered, in quotes of both forms', (quotes, smallest) =>
    expect(searchState(bookingWith({ quotes: { quotes } })).smallestQuote).toBe(smallest),
  );

  it('tell why pros cancelled only if no search has a history', () => {
    const reason = { homekeeper: { first_name: 'Dee' }, cancellation_reason: 'of the flu.' };
    const previously_assigned_pros = [
      { unassignment_reasons: [reason, { homekeeper: { first_name: 'Al' } }] },
    ];
    const stateOf = (...groups: object[][]) =>
      searchState(
        bookingWith({
          previously_assigned_pros,
          waterfall_notification_history: groups.map((group) => ({ waterfall_notification_history: group })),
        }),
      );
    expect(stateOf([], []).cancellationReasons).toEqual([{ firstName: 'Dee', reason: 'of the flu.' }]);
    expect(stateOf([], [{ text: 'Rosa contacted', data: {} }])).toMatchObject({
      entries: [{ text: 'Rosa' }],
      cancellationReasons: [],
    });
  });

  it('keep two fields of one name apart, and name one without a definition by its key', () => {
    const definitions = ['a', 'b'].map((field_key) => ({ field_key, field_name: 'Code' }) as CustomField);
    expect(
      customFieldRows(bookingWith({ custom_fields: { b: 0, a: null, gone: 'x' } }), definitions),
    ).toEqual([
      { key: 'b', name: 'Code', value: '0' },
      { key: 'a', name: 'Code', value: '' },
      { key: 'gone', name: 'gone', value: 'x' },
    ]);
  });
});
