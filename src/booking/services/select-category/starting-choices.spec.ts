import { describe, expect, it } from 'vitest';
import type { Pro } from '~/models/pro';
import type { BookJobParams } from '../../shared/book-job-params';
import { originalTimeOf, replacedBy, selectInitialProAndTab } from './starting-choices';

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
    [{ selectedTab: 'request', selectedPro: { id: 1 } }, all, 'request', 'all_my_pros'],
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
});
