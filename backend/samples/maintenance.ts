/*
 * Creates the rental account's maintenance tasks and plans. A table of short rows is turned into
 * tasks, each added and then given its status at a past time. One of them, `full`, is afterwards
 * led through a dated history of links, photos, comments and changes, which needs the schedule,
 * users and items of other samples. The plans are written straight to the store with due dates
 * ahead of today.
 */
import { DateTime } from 'luxon';
import { at } from '../clock.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { addActivity, type Actor } from '../maintenance/activities.ts';
import { addPhoto, link, removePhoto, unlink } from '../maintenance/links.ts';
import { addTask, changeTask } from '../maintenance/tasks.ts';
import { fileAddress } from '../outside/object-storage.ts';
import { reportIssue } from '../outside/pros-reports.ts';
import { roomPicture } from '../pictures.ts';
import { typeNamed, type IssueReport, type IssueReportAttachment } from '../records/issue-report.ts';
import { items } from '../records/item.ts';
import { isCancelled } from '../records/job.ts';
import { maintenancePlans, type MaintenancePlan } from '../records/maintenance-plan.ts';
import { named, Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleItems } from './inventory.ts';
import { daysAgo, hoursAgo } from './place.ts';
import { sampleProperties, type RentalName } from './properties.ts';
import { sampleSchedule } from './schedule.ts';
import { sampleUsers } from './users.ts';

/**
 * One row of the table below. A dueInDays of null means no due date, and a negative one lies in
 * the past.
 */
type Report = [
  property: RentalName,
  title: string,
  status: IssueReport['status'],
  urgency: IssueReport['urgency'],
  type: string,
  reportedDaysAgo: number,
  dueInDays: number | null,
];

/**
 * `satisfies` checks the rows but keeps their keys, so tasks.full or tasks.ants below are known by
 * name.
 */
const reports = {
  faucet: ['sunsetLoft', 'Bathroom faucet drips', 'reported', 'normal', 'utility_issue', 1, 6],
  tile: ['laJollaCottage', 'Cracked tile in the shower', 'approved', 'high', 'damage', 4, 3],
  ants: ['laJollaCottage', 'Ants in the kitchen', 'in_progress', 'high', 'pest_report', 2, 1],
  stain: ['littleItalyFlat', 'Wine stain on the living room carpet', 'reported', 'normal', 'damage', 0, null],
  gate: ['hillcrestHouse', 'Gate does not lock', 'reported', 'emergency', 'damage', 0, 0],
  fan: ['southCongressCasa', 'Ceiling fan rattles', 'approved', 'low', 'other', 9, 20],
  sprinkler: [
    'zilkerGardenHouse',
    'Sprinkler floods the path',
    'in_progress',
    'normal',
    'utility_issue',
    6,
    4,
  ],
  overdue: ['hydeParkCraftsman', 'Torn window screen', 'reported', 'low', 'damage', 12, -2],
  battery: ['sunsetLoft', 'Replace the smoke alarm battery', 'done', 'high', 'other', 10, -3],
  lamp: ['eastSideStudio', 'Broken bedside lamp', 'done', 'low', 'damage', 15, null],
  archived: ['sunsetLoft', 'Repaint the balcony railing', 'done', 'low', 'other', 45, null],
  full: ['sunsetLoft', 'Refrigerator leaks', 'approved', 'normal', 'utility_issue', 8, null],
} satisfies Record<string, Report>;

/**
 * Takes today from the process's local time zone, whereas todayAt further down asks for a
 * property.
 */
const inDays = (days: number): string => DateTime.now().plus({ days }).toISODate();

/** The rental account's tasks. `full` has three people, a past and a coming job, an item and every kind of activity. */
export const sampleIssueReports = new Sample((backEnd) => {
  const { store, need } = backEnd;
  const { rental, rentalAdmin } = need(sampleAccounts);
  const { onTwoGroups, onNoGroup } = need(sampleUsers);
  const properties = need(sampleProperties).rental;
  const account = rental.account_id;
  const actor: Actor = { by: rental };

  const tasks = named(reports, ([property, title, status, urgency, type, ago, due]: Report) => {
    const wanted = {
      address_id: properties[property].id,
      title,
      urgency,
      issue_report_type_id: typeNamed(type),
      due_date: due === null ? null : inDays(due),
    };
    const task = at(daysAgo(ago), () => addTask(backEnd, account, wanted, actor));
    // A finished task gets its status after a third of its age: battery, reported 10 days ago, was
    // done about 3.3 days ago. Other tasks get theirs at the moment they were reported.
    return at(daysAgo(status === 'done' ? ago / 3 : ago), () =>
      changeTask(backEnd, account, task, { status }, actor),
    );
  });
  // Has to come after the task was done, 45 / 3 = 15 days ago. With a reported age under 42 days
  // it would be archived before it was finished.
  const archived = at(daysAgo(14), () =>
    changeTask(backEnd, account, tasks.archived, { archived: true }, actor),
  );
  const ants = at(daysAgo(1), () =>
    changeTask(backEnd, account, tasks.ants, { assigned_to_concierge: true }, actor),
  );

  const work = need(sampleSchedule).rental.sunsetLoft.filter(({ job }) => !isCancelled(job));
  const today = todayAt(properties.sunsetLoft);
  // The strict comparisons leave out yesterday, today and tomorrow, so the past job is at least
  // two days back and the coming one at least two days ahead. If the schedule is in date order,
  // findLast and find give the nearest ones.
  const past = work.findLast(({ job }) => job.date < addDays(today, -1));
  const coming = work.find(({ job }) => job.date > addDays(today, 1));
  if (!past || !coming) throw new Error('The samples have no past and coming job at Sunset Loft.');

  // Reassigned after the later changes, because each changeTask should start from the task that
  // the previous one returned. The id stays the same, so it is kept once.
  let { full } = tasks;
  const issue_report_id = full.id;
  const attach = (attachable_type: IssueReportAttachment['attachable_type'], { id }: { id: number }) =>
    link(store, account, full, { attachable_type, attachable_id: id }, actor);
  // The address is made of the task's id and the description, so two photos of one task need
  // different descriptions. The file is stored before the photo record that points to it.
  const photograph = (description: string, motif: number) => {
    const photo_url = fileAddress(`issue-reports/${issue_report_id}/${description}`);
    store.saveFile(photo_url, { type: 'image/svg+xml', metadata: {}, body: roomPicture(motif) });
    return addPhoto(store, account, { issue_report_id, photo_url, description }, actor);
  };
  // This actor hides the outer one on purpose of the call: each comment has to say who wrote it.
  const comment = (content: string, actor: Actor) =>
    addActivity(store, account, { issue_report_id, activity_type: 'comment', data: { content } }, actor);

  const { documented } = need(sampleItems);
  // Dated one day after the task was reported, and the steps below move on towards today.
  // onNoGroup is linked and unlinked at once, which leaves three people on the task.
  at(daysAgo(7), () => {
    for (const user of [rental, rentalAdmin, onTwoGroups]) attach('CustomerMember', user);
    attach('Booking', past.booking);
    attach('Booking', coming.booking);
    attach('RoomObject', documented);
    unlink(store, account, attach('CustomerMember', onNoGroup), actor);
  });
  // The first photo is added only to be removed, so one photo remains.
  at(daysAgo(6), () => {
    removePhoto(store, account, photograph('living-room.svg', 1), actor);
    photograph('kitchen.svg', 2);
  });
  const description = 'Water collects under the vegetable drawer and runs onto the floor.';
  const due_date = inDays(5);
  full = at(daysAgo(4), () => changeTask(backEnd, account, full, { description, due_date }, actor));
  at(daysAgo(2), () =>
    comment('The drain behind the back wall is frozen. It needs a day without guests to thaw.', {
      by: rentalAdmin,
    }),
  );
  full = at(daysAgo(0.2), () =>
    changeTask(backEnd, account, full, { status: 'in_progress', urgency: 'high' }, actor),
  );
  at(daysAgo(0.1), () => comment('A new drain tube is on its way.', actor));

  const byPro = at(hoursAgo(30), () =>
    reportIssue(backEnd, account, {
      job_id: past.job.id,
      description: 'One of the dining chairs has a loose leg.',
    }),
  );
  // The names after the spread replace the entries in tasks that were made before the later
  // changes, so their order matters.
  return { ...tasks, ants, archived, full, byPro };
});

/** No plan is due yet, so reading them makes no task. */
export const sampleMaintenancePlans = new Sample(({ store, need }) => {
  const account = need(sampleAccounts).rental.account_id;
  const { sunsetLoft, hillcrestHouse, zilkerGardenHouse } = need(sampleProperties).rental;
  // Dropped here, but the items have to exist before plan looks one up by name.
  need(sampleItems);
  // An item is found by its exact name at the same address. Without itemName, or with a name that
  // matches nothing, room_object_id becomes null and no error is raised.
  const plan = (
    { id: address_id }: { id: number },
    name: string,
    [days, frequency_number, frequency]: [dueInDays: number, number, MaintenancePlan['frequency']],
    itemName?: string,
  ) =>
    store.create(maintenancePlans, account, {
      address_id,
      name,
      frequency_number,
      frequency,
      room_object_id:
        store.where(items, account, 'address_id', address_id).find(({ name }) => name === itemName)?.id ??
        null,
      description: null,
      next_do_date: inDays(days),
      served_days: [],
    });
  // Each triple is the days until the plan is due, then how often it repeats: [12, 3, 'months'] is
  // due in 12 days and repeats every 3 months.
  return {
    withItem: plan(sunsetLoft, 'Clear the condensate line', [12, 3, 'months'], 'Air Conditioner'),
    yearly: plan(hillcrestHouse, 'Clean the gutters', [40, 1, 'years']),
    weekly: plan(zilkerGardenHouse, 'Check the pool chemicals', [5, 2, 'weeks']),
  };
});
