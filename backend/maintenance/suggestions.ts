import type { MaintenanceSuggestion } from '../../src/models/maintenance-suggestion.ts';
import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { maintenanceById } from '../inventory/catalogue.ts';
import { dueAgain, recordUpkeep } from '../inventory/upkeep.ts';
import { showItem } from '../inventory/views.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { addresses, propertyName } from '../records/address.ts';
import { isOpen, issueReports, typeNamed } from '../records/issue-report.ts';
import { items, upkeep, type Upkeep } from '../records/item.ts';
import {
  answeredSuggestions,
  maintenancePlans,
  type AnsweredSuggestion,
} from '../records/maintenance-plan.ts';
import { find } from '../resource.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { link } from './links.ts';
import { addTask } from './tasks.ts';
import { showType } from './views.ts';

/** The maintenances of assets that fall due within 30 days and have had no answer, the most urgent first. */
export function suggestions(session: Session): Stored<Upkeep>[] {
  const answers = Map.groupBy(session.list(answeredSuggestions), ({ upkeep_id }) => upkeep_id);
  const todays = new Map(session.list(addresses).map((home) => [home.id, todayAt(home)]));
  return session
    .list(upkeep)
    .filter((due) => {
      const today = todays.get(due.address_id);
      if (!today || due.next_due_date > addDays(today, 30)) return false;
      return !answers.get(due.id)?.some((answer) => stillHolds(answer, due, today, session));
    })
    .sort((a, b) => a.next_due_date.localeCompare(b.next_due_date));
}

function stillHolds(
  { until, issue_report_id, maintenance_plan_id }: AnsweredSuggestion,
  { next_due_date }: Upkeep,
  today: string,
  session: Session,
): boolean {
  if (next_due_date <= until && today < until) return true;
  if (maintenance_plan_id && session.get(maintenancePlans, maintenance_plan_id)) return true;
  const task = session.get(issueReports, issue_report_id ?? 0);
  return !!task && isOpen(task);
}

function proposedTask(
  { address_id, room_object_id, maintenance_id, next_due_date }: Upkeep,
  session: Session,
) {
  const { name, steps } = maintenanceById(maintenance_id);
  const isOverdue = next_due_date < todayAt(find(session, addresses, address_id));
  return {
    address_id,
    title: `${find(session, items, room_object_id).name}: ${name}`,
    description: steps.map(({ description }) => description).join(' ') || null,
    urgency: isOverdue ? ('high' as const) : ('normal' as const),
    issue_report_type_id: typeNamed('other'),
    due_date: next_due_date,
  };
}

export function showSuggestion(due: Stored<Upkeep>, session: Session): MaintenanceSuggestion {
  const task = proposedTask(due, session);
  const { address_id, title, description, urgency, due_date } = task;
  const item = find(session, items, due.room_object_id);
  // Sends the name that people read.
  const { type_display_name: name } = showType(task.issue_report_type_id);
  return {
    id: due.id,
    address_id,
    title,
    description,
    urgency,
    due_date,
    address_name: propertyName(find(session, addresses, address_id)),
    issue_report_type: name ? { name } : null,
    photos: item.photo_url ? [{ photo_url: item.photo_url }] : [],
    room_object: showItem(item, session),
  };
}

export function answerSuggestion(
  backEnd: BackEnd,
  session: Session,
  id: number,
  answer: 'one_time' | 'recurring' | 'rejected',
): void {
  const { store, account, user } = session;
  store.transaction(() => {
    const due = suggestions(session).find((due) => due.id === id) ?? fail(404, 'This suggestion is gone.');
    const proposed = proposedTask(due, session);
    const answered: AnsweredSuggestion = { upkeep_id: id, until: dueAgain(store, account.id, due) };
    if (answer === 'one_time') {
      const task = addTask(backEnd, account.id, proposed, { by: user });
      answered.issue_report_id = task.id;
      link(
        store,
        account.id,
        task,
        { attachable_type: 'RoomObject', attachable_id: due.room_object_id },
        { by: user },
      );
    } else if (answer === 'recurring') {
      const { frequency, frequency_unit } = maintenanceById(due.maintenance_id);
      const plan = store.create(maintenancePlans, account.id, {
        address_id: due.address_id,
        room_object_id: due.room_object_id,
        name: proposed.title,
        description: proposed.description,
        next_do_date: due.next_due_date,
        frequency_number: frequency,
        frequency: `${frequency_unit}s`,
        served_days: [],
      });
      answered.maintenance_plan_id = plan.id;
    } else recordUpkeep(store, account.id, due, { status: 'skipped', maintained_at: now() });
    store.create(answeredSuggestions, account.id, answered);
  });
}
