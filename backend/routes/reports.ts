/*
 * Registers the routes for a customer's dashboard reports, and two small ones for finished jobs on
 * the map and for features the account doesn't use yet. Handlers sign the caller in first and
 * answer through the view functions. The three PUT routes share `change`, which reads the body,
 * finds the report and stores the result; each route only supplies a function that turns the input
 * into a partial change or fails. Clients name columns and filters by numeric id, and these are
 * turned into field keys before they are stored.
 */
import { z } from 'zod';
import type { DashboardReportType, MapEvent } from '../../src/overview/reports/dashboard-report.ts';
import { nowInMs } from '../clock.ts';
import { body, fail, given, id, text, type App, type Call } from '../http.ts';
import { users } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { checklists } from '../records/checklist.ts';
import { upkeep } from '../records/item.ts';
import { jobs, timeJobs } from '../records/job.ts';
import { maintenancePlans } from '../records/maintenance-plan.ts';
import { prosOfAccount } from '../records/pro.ts';
import { reports, type Report } from '../records/report.ts';
import { rooms } from '../records/room.ts';
import { ownServiceName } from '../records/service-name.ts';
import { sources } from '../records/source.ts';
import { testOf } from '../reports/filters.ts';
import { addDefaultReports, addReport, checkName, OVERVIEW } from '../reports/reports.ts';
import { templates } from '../reports/templates.ts';
import { fieldsOf, showReport, showWholeReport } from '../reports/views.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Change, Kind, Stored } from '../store.ts';

const base = '/api/v1/customer/dashboard/reports';
const one = `${base}/:id{[0-9]+}` as const;
/**
 * In milliseconds, because it is subtracted from `nowInMs()`: 7 days are 604,800,000.
 */
const WEEK = 7 * 24 * 60 * 60 * 1000;

const noName = 'Please enter a name for this report.';
/**
 * The trim runs before both length checks. A name of three blanks becomes empty and gets the same
 * message as a missing one, and outer blanks don't count towards the 200.
 */
const name = z.string(noName).trim().min(1, noName).max(200, 'This name is too long.');

const newReport = z.object({ dashboard_report_type_id: id, name });
/**
 * A request may send just one of the two. A sort list that is sent needs at least one entry, and
 * the handler uses only the first.
 */
const reportChange = z.object({
  name: given(name),
  sort_by_field_keys: given(z.array(z.object({ field_key: text, sort: z.enum(['asc', 'desc']) })).min(1)),
});
const columnList = z.object({
  fields: z.array(
    z.object({
      dashboard_report_type_field_id: id,
      field_name: text,
      field_order: z.int(),
      is_field_visible: z.boolean(),
    }),
  ),
});
const filterList = z.object({
  filters: z
    .array(z.object({ dashboard_customer_report_field_id: id, operator: text, value: text }))
    .max(100),
});

/**
 * Flattens the templates into a list, so that a type can be found by the id the client sends. The
 * cast is needed because `Object.entries` widens the keys to plain strings.
 */
const types = Object.entries(templates).map(([key, { id, display_name }]) => ({
  id,
  key: key as Report['template'],
  display_name,
}));

/**
 * Returns `never`, so it can stand on the right of `??` without widening the type of the value.
 */
const foreignColumn = (): never => fail(422, 'This column does not belong to the report.');

export default function (app: App): void {
  app.get(base, (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(reports), { view: showReport });
  });

  app.get(`${base}/templates`, (c) =>
    sendList(c, signedIn(c), types, { view: (type): DashboardReportType => type }),
  );

  app.post(`${base}/defaults`, (c) => {
    const { store, account } = signedIn(c);
    return c.json(addDefaultReports(store, account.id).map(showReport));
  });

  app.post(base, async (c) => {
    const { store, account } = signedIn(c);
    const { dashboard_report_type_id, name } = await body(c, newReport);
    // The client picks a type by id, but the report stores the template's key.
    const type =
      types.find(({ id }) => id === dashboard_report_type_id) ?? fail(422, 'Please select a report type.');
    return c.json(showReport(addReport(store, account.id, { name, template: type.key })));
  });

  app.get(`${one}/report`, (c) => {
    const session = signedIn(c);
    return c.json(showWholeReport(session, find(session, reports, c.req.param('id'))));
  });

  app.put(one, (c) =>
    change(c, reportChange, ({ name, sort_by_field_keys }, report, { store, account }) => {
      const sort = sort_by_field_keys?.[0];
      // Sending the Overview its own name passes, so a client may send the name back along with a
      // new sort order.
      if (name && name !== OVERVIEW && report.name === OVERVIEW) fail(422, 'The Overview cannot be renamed.');
      if (name) checkName(store, account.id, { ...report, name });
      // The sort key must be one of this report's fields; a key from another template is refused.
      if (sort && !fieldsOf(report).some(({ key }) => key === sort.field_key)) foreignColumn();
      return { name, sort };
    }),
  );

  // Columns that the list doesn't name stay as they are.
  app.put(`${one}/fields`, (c) =>
    change(c, columnList, ({ fields }, report) => {
      const known = fieldsOf(report);
      // Translates field ids into the keys that the stored columns use. If a field is sent twice,
      // the later entry wins, as a `Map` keeps the last value for a key.
      const wishes = new Map(
        fields.map((wish) => {
          const field = known.find((field) => field.templateFieldId === wish.dashboard_report_type_field_id);
          return [field?.key ?? foreignColumn(), wish];
        }),
      );
      // A column starts with its present place, counted from 1, and a wish overwrites place, name
      // and visibility. With columns A, B, C and only C sent with order 1, the places are 1, 2, 1.
      // The sort is stable, so the result is A, C, B. The last step drops the order again: the
      // position in the array is what is stored.
      const columns = report.columns
        .map((column, place) => ({ ...column, field_order: place + 1, ...wishes.get(column.field_key) }))
        .sort((a, b) => a.field_order - b.field_order)
        .map(({ field_key, field_name, is_field_visible }) => ({ field_key, field_name, is_field_visible }));
      return { columns };
    }),
  );

  // Builds the full list anew from the input, so a filter the client leaves out is not carried
  // over.
  app.put(`${one}/filters`, (c) =>
    change(c, filterList, ({ filters }, report) => ({
      filters: filters.map(({ dashboard_customer_report_field_id: column, operator, value }) => {
        const field = fieldsOf(report).find(({ id }) => id === column) ?? foreignColumn();
        const filter = { field_key: field.key, operator, value };
        // Refuses a filter that can't be applied.
        testOf(field, filter);
        return filter;
      }),
    })),
  );

  app.delete(one, (c) => {
    const session = signedIn(c);
    const report = find(session, reports, c.req.param('id'));
    if (report.name === OVERVIEW) fail(422, 'The Overview cannot be deleted.');
    session.store.remove(reports, session.account.id, report.id);
    return c.body(null, 204);
  });

  app.get('/api/v1/customer/dashboard/map/events', (c) => c.json(mapEvents(signedIn(c))));

  app.get('/api/v1/customer/spotlighted-features', (c) => c.json(unusedFeatures(signedIn(c))));
}

/**
 * The change is worked out before `update` is called, so a `fail` in `changeOf` leaves the report
 * untouched. The body is read before the report is looked up, which means a malformed body is
 * refused first.
 */
async function change<Schema extends z.ZodType>(
  c: Call,
  schema: Schema,
  changeOf: (input: z.output<Schema>, report: Stored<Report>, session: Session) => Change<Report>,
) {
  const session = signedIn(c);
  const input = await body(c, schema);
  // The general `Call` type doesn't know the route's parameters, hence the fallback. The routes
  // that use this function have the id in their path.
  const report = find(session, reports, c.req.param('id') ?? '');
  const changed = session.store.update(
    reports,
    session.account.id,
    report.id,
    changeOf(input, report, session),
  );
  // If the store returns nothing for the update, the answer shows the report as it was found.
  return c.json(showReport(changed ?? report));
}

/** The jobs that were finished during the last seven days. */
function mapEvents(session: Session): MapEvent[] {
  // The limit is exclusive: a job that ended exactly seven days ago is left out. There is no upper
  // limit, so a job completed before its planned end counts too.
  return timeJobs(session, session.list(jobs))
    .filter((job) => job.job_progress === 'completed' && job.end.toMillis() > nowInMs() - WEEK)
    .flatMap((job) => {
      // A missing address and missing coordinates both end up as null here, and the job is
      // skipped. The test is against null, not for truthiness, because 0 is a valid coordinate.
      const { latitude = null, longitude = null } = session.get(addresses, job.address_id) ?? {};
      if (latitude === null || longitude === null) return [];
      const data = { job_id: job.id, date: job.date, service: ownServiceName(session, job.service_type_key) };
      return { latitude, longitude, event: { name: 'job_completed', data } };
    });
}

/**
 * Counts the records behind each feature and returns the names of those with a count of 0. The
 * checklists of a home don't count as to-do lists, and one user is subtracted from the members: an
 * account with a single user gets 0, so `customer_members` is listed.
 */
function unusedFeatures({ store, account }: Session): string[] {
  const count = (kind: Kind<never>) => store.ids(kind, account.id).length;
  const uses = {
    schedule: count(jobs),
    to_do_list: store.list(checklists, account.id).filter((list) => !list.is_of_home).length,
    existing_pros: prosOfAccount(store, account.id).length,
    map: count(rooms),
    customer_members: count(users) - 1,
    maintenance: count(upkeep) + count(maintenancePlans),
    integrations: count(sources),
  };
  // A used feature becomes an empty array, which `flatMap` drops; an unused one stays as its name.
  return Object.entries(uses).flatMap(([feature, use]) => (use ? [] : feature));
}
