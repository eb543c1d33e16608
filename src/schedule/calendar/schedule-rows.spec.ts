/*
 * Tests how calendar records become schedule rows, and how those rows are sorted, filtered and
 * searched. Records go through `rowsOf`, which fixes the present day at Mar 25 and the period at
 * Mar 24 to 30, so the expected dates hold whenever the tests run.
 */
import { NO_FILTERS, type ScheduleFilters, updateTableFilter, updateTableSearch } from './schedule-filters';
import { keepOrder, type ScheduleProperty, sortProperties } from './schedule-rows';
import { job, request, rowsOf, stay } from './test-events';

const ids = (rows: readonly { id: number }[]) => rows.map(({ id }) => id);
/**
 * Lists ids under the row's name: jobs, then requests, then stays. Ids must differ between kinds
 * to tell them apart, and a name that is absent means that the row was dropped.
 */
const events = (rows: readonly ScheduleProperty[]) =>
  Object.fromEntries(
    rows.map((row) => [row.name, ids([...row.jobs, ...row.availabilityRequests, ...row.reservations])]),
  );

it("puts a request on its next day by the property's today, and a stay once within the period", () => {
  const [row] = rowsOf({
    availability_requests: [request(1, [27, 24, 25]), request(1, [27, 24, 25]), request(2, [24])],
    reservations: [stay(3, 20, 31), stay(3, 20, 31)],
  });
  // Request 1 skips the 24th, which has passed, and lands on the 25th. Request 2 has only the
  // 24th, so its date is empty.
  expect(row?.availabilityRequests.map(({ startDate }) => startDate)).toEqual(['2025-03-25', '']);
  expect(row?.availabilityRequests[1]?.parsedRequestTimes[0]?.times).toBe('8:00am - 11:00am');
  expect(row?.reservations).toMatchObject([{ startDate: '2025-03-24', endDate: '2025-03-30' }]);
});

it('shows a job whose pro is gone beside the others', () => {
  const [row] = rowsOf({
    jobs: [job(1, 26, { homekeeper_jobs: [{ id: 1, homekeeper: null }] }), job(2, 27)],
  });
  expect(row?.jobs.map(({ title }) => title)).toEqual(['2 Hour Cleaning', 'Bo Day']);
});

it('orders rows by the next check-in, else the next job that is neither done nor cancelled', () => {
  const rows = rowsOf({
    jobs: [
      job(1, 26),
      job(2, 24, { address_id: 3 }),
      job(3, 25, { address_id: 3, job_progress: 'client_cancelled' }),
      job(4, 27, { address_id: 3 }),
      job(8, 25, { address_id: 3, job_progress: 'completed' }),
    ],
    reservations: [stay(5, 22, 24), stay(6, 24, 29), stay(7, 29, 31)],
  });
  // Loft's check-in on the 29th outranks its earlier job on the 26th, so Casita with the 27th
  // comes first. Casita's job on the 24th has passed, and the two on the 25th are cancelled or
  // completed.
  expect(sortProperties(rows).map((row) => [row.name, row.nextReservationDate, row.nextJobDate])).toEqual([
    ['Casita', null, '2025-03-27'],
    ['Loft', '2025-03-29', '2025-03-26'],
    ['Annex', null, null],
  ]);
  // Row 1 is not in the former order, so it goes last.
  expect(ids(keepOrder(rows, [{ id: 3 }, { id: 2 }]))).toEqual([3, 2, 1]);
});

describe('filters and search', () => {
  // Loft holds 1, 2, 4 and 5, Annex 3 and 6, and Casita nothing. Job 2 is found as requested by
  // its badge, since its progress is no filter value.
  const rows = rowsOf({
    jobs: [
      job(1, 26, {
        job_progress: 'arrived_at_home',
        homekeeper_jobs: [{ id: 1, homekeeper: { id: 1, name: 'Ann Lee' } }],
      }),
      job(2, 26, { job_progress: 'substitute_requested', service_category: 'plumbing' }),
      job(3, 26, { job_progress: 'request_cancelled', address_id: 2 }),
    ],
    availability_requests: [request(4, [27])],
    reservations: [stay(5, 25, 28), stay(6, 26, 29, { address_id: 2 })],
  });

  it.each<[Partial<ScheduleFilters>, object]>([
    [{}, { Loft: [1, 2, 4, 5], Annex: [3, 6], Casita: [] }],
    [{ status: ['in_progress'] }, { Loft: [1, 5] }],
    [{ status: ['request_waiting_reply'] }, { Loft: [2, 4, 5] }],
    [{ status: ['cancelled'] }, { Annex: [3, 6] }],
    [{ service: ['plumbing'] }, { Loft: [2, 4, 5] }],
    [{ type: ['reservation'] }, { Loft: [4, 5], Annex: [6] }],
    [
      { type: ['job'], propertyName: [3] },
      { Loft: [1, 2, 4], Annex: [3], Casita: [] },
    ],
    [{ status: ['completed'], address: [3] }, {}],
  ])('%o leaves %o', (filters, left) => {
    // A picked but empty Casita stays under the type "job", yet goes once a status is asked for.
    expect(events(updateTableFilter(rows, { ...NO_FILTERS, ...filters }))).toEqual(left);
  });

  it.each([
    ['ANN', { Loft: [1], Annex: [3, 6] }],
    ['pool', { Loft: [4] }],
    ['mar 28', { Loft: [1, 2, 4, 5] }],
  ])('"%s" finds %o', (text, found) => expect(events(updateTableSearch(rows, text))).toEqual(found));
});
