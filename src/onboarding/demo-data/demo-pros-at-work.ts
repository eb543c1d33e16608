import { isoDay } from '~/core/format/days';
import type { Pro, ProJob } from '~/models/pro';
import type { DemoKind } from '../shared/demo-data/demo-kind';
import { demoPros } from './demo-pros';
import { demoWork } from './demo-work';

/** How many days before and after today are searched for a pro's last and next job. */
const REACH = 30;

const CATEGORY_IDS: Record<string, number> = {
  regular_cleaning: 1,
  pool_cleaning: 12,
  handyman: 52,
  trash_service: 108,
};

/** The pros, with the places and jobs that they have in the example's calendar. */
export function demoProsAtWork(kind: DemoKind): Pro[] {
  return demoPros[kind].map((pro) => {
    const plans = demoWork[kind].filter(([, , planned]) => planned?.id === pro.id);
    const jobOn = (day: number): ProJob[] => {
      const date = isoDay(day);
      const weekday = new Date(date).getUTCDay() || 7;
      return plans
        .filter(([, property, , isDue]) => isDue(day, weekday, property))
        .map(([service]) => ({ date, start_time: service.start }));
    };
    const days = Array.from({ length: REACH }, (_, index) => index);
    return {
      ...pro,
      last_job: days.flatMap((day) => jobOn(-1 - day))[0] ?? null,
      next_job: days.flatMap((day) => jobOn(day))[0] ?? null,
      address_homekeeper_priorities: plans.map(([service, property], index) => ({
        id: pro.id * 100 + index,
        address_id: property.id,
        service_type_id: CATEGORY_IDS[service.category] ?? 0,
        priority: 1,
        ignore_homekeeper_availability: false,
      })),
    };
  });
}
