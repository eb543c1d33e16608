import type { CustomerMember } from '../../src/models/customer-member.ts';
import type { Linked, LinkedBooking, IssueReport as ShownTask } from '../../src/models/issue-report.ts';
import type { MaintenancePlan as ShownPlan } from '../../src/models/maintenance-plan.ts';
import { showConciergeItem } from '../concierge/views.ts';
import { showCustomValues } from '../custom-values.ts';
import { showItem } from '../inventory/views.ts';
import { showPros, showService } from '../jobs/views/parts.ts';
import { users } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { conciergeItems } from '../records/concierge-item.ts';
import {
  issueReportActivities,
  issueReportAttachments,
  issueReportPhotos,
  issueReportTypes,
  labelOf,
  type IssueReport,
  type IssueReportAttachment,
} from '../records/issue-report.ts';
import { items } from '../records/item.ts';
import { sharesOf } from '../records/job-pro.ts';
import { jobs, startOf, timeJob } from '../records/job.ts';
import { maintenancePlans, type MaintenancePlan } from '../records/maintenance-plan.ts';
import { find, type Shown } from '../resource.ts';
import type { Session } from '../session.ts';
import type { Kind, Stored } from '../store.ts';

export function showType(id: number) {
  const type = issueReportTypes.find((type) => type.id === id) ?? null;
  return { issue_report_type: type, type_display_name: type && labelOf(type.name) };
}

/** A linked job in its present state. */
export function showLinkedJob(session: Session, booking: number): LinkedBooking | undefined {
  const { store, account } = session;
  const [stored] = store.where(jobs, account.id, 'booking_id', booking);
  if (!stored) return undefined;
  const job = timeJob(store, account.id, stored);
  const service = showService(session, job.service_type_key);
  const start_datetime_local = startOf(job);
  const pros = showPros(session, sharesOf(store, account.id, job));
  return {
    id: booking,
    start_datetime_local,
    job_data: {
      id: job.id,
      is_private: job.is_private,
      service_name: service.name,
      service_icon_url: service.icon_url,
      start_datetime_local,
      job_progress: job.job_progress,
      homekeeper_jobs: pros.map(({ name }) => ({ homekeeper: { name } })),
    },
  };
}

/** Groups the records of a kind by task. Reads them once, when they are first needed. */
function byTask<T extends { issue_report_id: number }>(session: Session, kind: Kind<T>) {
  let groups: Map<number, Stored<T>[]> | undefined;
  return (task: { id: number }): Stored<T>[] =>
    (groups ??= Map.groupBy(session.list(kind), (record) => record.issue_report_id)).get(task.id) ?? [];
}

/** How the tasks of one answer are sent. The include for the feed adds a field with another name. */
export function shownTasks(session: Session, includes: string[]): Shown<IssueReport> {
  const linksOf = byTask(session, issueReportAttachments);
  const photosOf = byTask(session, issueReportPhotos);
  const activitiesOf = byTask(session, issueReportActivities);
  const linked =
    <T extends object>(type: IssueReportAttachment['attachable_type'], show: (id: number) => T | undefined) =>
    (task: { id: number }): Linked<T>[] =>
      linksOf(task).flatMap(({ id, attachable_type, attachable_id }) => {
        const shown = attachable_type === type && show(attachable_id);
        return shown ? [{ ...shown, attachment_id: id }] : [];
      });

  return {
    view: (task): ShownTask => ({
      ...task,
      ...showType(task.issue_report_type_id),
      custom_fields: showCustomValues(session, 'IssueReport', task),
      issue_report_photos: photosOf(task),
      activities: includes.includes('issue_report_activities') ? activitiesOf(task).toReversed() : undefined,
    }),
    includes: {
      members: linked('CustomerMember', (id): CustomerMember | undefined => {
        const user = session.list(users).find((user) => user.id === id);
        return user && { id, first_name: user.first_name, last_name: user.last_name };
      }),
      bookings: linked('Booking', (id) => showLinkedJob(session, id)),
      room_objects: linked('RoomObject', (id) => {
        const item = session.get(items, id);
        return item && showItem(item, session);
      }),
      maintenance_plans: ({ maintenance_plan_id }) =>
        session
          .list(maintenancePlans)
          .filter(({ id }) => id === maintenance_plan_id)
          .map((plan) => showPlan(plan, session)),
      concierge_items: ({ id }) =>
        session
          .list(conciergeItems)
          .filter(({ metadata }) => metadata.issue_report_id === id)
          .map((item) => showConciergeItem(item, session)),
      room: () => null,
    } satisfies { [Field in keyof ShownTask]?: (task: Stored<IssueReport>) => ShownTask[Field] },
    filters: { include_archived: ({ archived_at }, [value]) => value === 'true' || !archived_at },
    order: (a, b) => a.display_order - b.display_order,
  };
}

export function showPlan(plan: Stored<MaintenancePlan>, session: Session): ShownPlan {
  const { served_days: _days, counted_from: _first, address_id, room_object_id, ...fields } = plan;
  const { id, address_name, address1 } = find(session, addresses, address_id);
  const item = room_object_id ? session.get(items, room_object_id) : undefined;
  return {
    ...fields,
    address: { id, address_name, address1 },
    room_object: item ? showItem(item, session) : null,
  };
}
