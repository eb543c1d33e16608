import { isoDay } from '~/core/format/days';
import type { AddressSummary } from '~/models/address';
import type { Invoice } from '~/models/invoice';
import { isOpenIssue } from '~/models/issue-report';
import type { JobCard } from '~/models/job-card';
import { isRunningLow } from '~/models/room-object';
import type { DemoKind } from '../shared/demo-data/demo-kind';
import { demoBills } from './demo-bills';
import { demoCalendar } from './demo-calendar';
import { demoProperties } from './demo-properties';
import { demoIssues, demoItems, demoMaintenances } from './demo-upkeep';

/** How many days before and after today are searched for a property's last and next job. */
const REACH = 30;

/** Everything that the Overview shows of an example. */
export const demoOverview = {
  properties: (kind: DemoKind) => demoProperties[kind],
  calendar: demoCalendar,
  jobs: (kind: DemoKind, id: number) => jobsAt(kind, id, -7),
  cards,
  issues: (kind: DemoKind, id: number) => demoIssues(kind).filter(({ address_id }) => address_id === id),
  items: (kind: DemoKind, id: number) => demoItems(kind).filter(({ address_id }) => address_id === id),
  maintenances: demoMaintenances,
  summary,
};

function summary(kind: DemoKind, id: number): AddressSummary {
  const property = demoProperties[kind].find((one) => one.id === id);
  if (!property) throw new Error('This property is not part of the example.');
  const jobs = jobsAt(kind, id);
  const isHere = ({ address_id }: { address_id: number | null }) => address_id === id;
  const isDue = ({ due_date }: { due_date: string }) => due_date <= isoDay(REACH);
  return {
    ...property,
    next_job: jobs.find(({ job_progress }) => job_progress !== 'completed') ?? null,
    last_job: jobs.findLast(({ job_progress }) => job_progress === 'completed') ?? null,
    unpaid_invoices_count: demoBills(kind).filter((bill) => isFor(bill, id)).length,
    maintenance_due_next_month_count: demoMaintenances(kind, id).filter(isDue).length,
    low_inventory_count: demoItems(kind).filter(isHere).filter(isRunningLow).length,
    open_issues_count: demoIssues(kind).filter(isHere).filter(isOpenIssue).length,
  };
}

function cards(kind: DemoKind, addressId: number, jobIds: readonly number[]): JobCard[] {
  return jobsAt(kind, addressId)
    .filter(({ id }) => jobIds.includes(id))
    .map(({ id, service_name: name }) => ({
      id: `job-${id}`,
      template: 'cleaning',
      template_data: { job: { id, type: { name } } },
    }));
}

function isFor({ items }: Invoice, addressId: number): boolean {
  return items.some(({ service_details }) => service_details?.address?.id === addressId);
}

function jobsAt(kind: DemoKind, id: number, firstDay = -REACH) {
  const period = { start: isoDay(firstDay), end: isoDay(REACH), addressIds: [id] };
  return demoCalendar(kind, period).flatMap((day) => day.jobs ?? []);
}
