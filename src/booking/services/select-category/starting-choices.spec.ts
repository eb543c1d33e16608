import { describe, expect, it } from 'vitest';
import type { JobCard } from '~/models/job-card';
import type { Pro } from '~/models/pro';
import type { BookJobParams } from '../../shared/book-job-params';
import { comingStarts, originalTimeOf, replacedBy, selectInitialProAndTab } from './starting-choices';

const pro = (id: number, is_private: boolean, address_id: number) =>
  ({ id, is_private, address_homekeeper_priorities: [{ address_id, service_type_id: 1 }] }) as Pro;
const [first, found, last, elsewhere] = [pro(1, true, 7), pro(2, false, 7), pro(3, true, 7), pro(4, true, 8)];
const all = [first, found, last, elsewhere];
const moving = (originalJobData: BookJobParams['originalJobData']) => ({
  isRescheduling: true,
  originalJobData,
});

describe('how the page that adds a job starts', () => {
  it.each<[BookJobParams, Pro[], string, unknown]>([
    [{}, all, 'assign', 3],
    [{}, [elsewhere], 'assign', null],
    [{}, [found], 'request', 'all_my_pros'],
    [{ selectedTab: 'request' }, all, 'request', 'all_my_pros'],
    [{ selectedTab: 'request', selectedPro: { id: 1 } }, all, 'request', 1],
    [{ selectedPro: { id: 99, homekeeper: { id: 2 } } }, all, 'request', 2],
    [{ selectedPro: { id: 1 } }, all, 'assign', 1],
    [{ filterByPro: true, hkId: 1 }, all, 'assign', 1],
    [moving({ originalPro: 1 }), all, 'assign', 1],
    [moving({ originalPro: 2 }), all, 'request', 2],
    [moving({ originalPro: 99, originalBookingId: 5 }), all, 'assign', null],
    [moving({ originalBookingId: 5 }), all, 'request', 'all_my_pros'],
  ])('opened with %j', (opened, pros, tab, pro) => {
    expect(selectInitialProAndTab(opened, pros, { addressId: 7, categoryId: 1 })).toEqual({ tab, pro });
  });

  const ids = { originalBookingId: 5, originalPlanId: 6 };
  it.each<[BookJobParams, unknown]>([
    [{ bookingType: 'add_job', bookingId: 1, planId: 2 }, undefined],
    [{ bookingType: 'reschedule_job', bookingId: 1, planId: 2 }, { bookingId: 1 }],
    [{ bookingType: 'reschedule_plan', bookingId: 1, planId: 2 }, { planId: 2 }],
    [{ bookingType: 'reschedule_job', ...moving(ids) }, { bookingId: 5 }],
    [{ bookingType: 'reschedule_plan', ...moving(ids) }, { planId: 6 }],
  ])('replaces only what %j names', (opened, replaced) => {
    expect(replacedBy(opened)).toEqual(replaced);
  });

  it('takes the time of the job that is moved', () => {
    expect(['2026-12-20T15:30:00Z', '09:00'].map(originalTimeOf)).toEqual(['15:30', '09:00']);
  });

  // Today is Monday, January 4.
  it.each<[string, string, string[], string[]]>([
    ['every_week', 'as it is', ['05 09', '12 09', '19 09'], ['05 09']],
    ['every_week', 'its next job moved', ['06 11', '12 09', '19 09'], ['05 09']],
    ['every_week', 'its next job skipped', ['12 09', '19 09'], ['12 09']],
    ['twice_a_week', 'its next job moved', ['07 11', '08 15', '13 09', '15 15', '20 09'], ['06 09', '08 15']],
    ['twice_a_week', 'its second job skipped', ['06 09', '13 09', '15 15', '20 09'], ['06 09', '15 15']],
  ])('begins a moved plan ("%s", %s) on the days of its own jobs', (frequency, _, jobs, starts) => {
    const cards = jobs.map((start) => ({
      template_data: {
        booking: { plan_id: 6 },
        job: { start_datetime_local: `2027-01-${start}:00`, job_progress: 'scheduled' },
      },
    })) as JobCard[];
    const found = comingStarts(cards, { planId: 6 }, { today: '2027-01-04', minutes: 600 }, frequency);
    expect(found.map(({ date, time }) => `${date} ${time}`)).toEqual(
      starts.map((start) => `2027-01-${start}:00`),
    );
  });
});
