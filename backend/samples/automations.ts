import { DateTime } from 'luxon';
import { fail } from '../http.ts';
import { isoDate } from '../jobs/times.ts';
import { typeNamed } from '../records/issue-report.ts';
import { Sample } from '../sample.ts';
import { actions } from '../workflows/actions.ts';
import { ofStay } from '../workflows/listening.ts';
import { run } from '../workflows/running.ts';
import { onlyIf, step } from '../workflows/templates.ts';
import { triggers } from '../workflows/triggers.ts';
import { createWorkflow, publish, saveDraft, start, type Draft } from '../workflows/versions.ts';
import { sampleAccounts } from './account.ts';
import { sampleCards } from './cards.ts';
import { sampleProperties } from './properties.ts';

const guests = ['Ines Duarte', 'Tom Okafor', 'Mei Lin', 'Jonas Weber', 'Priya Nair', 'Sam Whitfield'];

const largeGroups = (body: string): Draft => ({
  trigger: { ...step(triggers.reservationCreated), step_id: 1 },
  actions: [
    { ...onlyIf('{{1.reservation.guest_count}}', 'number_greater_than', '5'), step_id: 2 },
    {
      ...step(actions.sendEmail, {
        receiver_type: 'someone_else',
        to: 'linens@example.com',
        subject: 'Extra linens for {{1.property.name}}',
        body,
        attachments: [],
      }),
      step_id: 3,
    },
  ],
});

/**
 * The rental account's workflows: one runs and has a newer draft, one is paused, and one was never published. Also a
 * month of runs.
 */
export const sampleWorkflows = new Sample((context) => {
  const { store, need } = context;
  const { account_id: account } = need(sampleAccounts).rental;
  const properties = need(sampleProperties).rental;
  need(sampleCards);

  const published = (name: string, draft: Draft) => {
    const workflow = createWorkflow(store, account, { name });
    const version = saveDraft(store, account, workflow, draft);
    publish(store, account, version);
    return { account, workflow: { ...workflow, published_version_id: version.id }, version };
  };

  const order = '{{1.reservation.guest_count}} guests come on {{1.reservation.check_in_date}}.';
  const running = published('Linens for Large Groups', largeGroups(order));
  start(store, account, running.workflow);
  saveDraft(store, account, running.workflow, largeGroups(`${order}<br>Please bring <b>two</b> sets each.`));

  const paused = published('Welcome Basket', {
    trigger: step(triggers.reservationCreated, {
      address_ids: [properties.sunsetLoft.id, properties.zilkerGardenHouse.id],
    }),
    actions: [
      step(actions.createTask, { title: 'Welcome basket for {{1.reservation.guest_name}}', due_in_days: 2 }),
      step(actions.sendEmail, {
        receiver_type: 'someone_else',
        to: 'baskets@example.com',
        subject: 'Order {{2.task.id}}',
        body: 'Please deliver a basket to {{1.property.address}} by {{1.reservation.check_in_date}}.',
        attachments: [],
      }),
    ],
  });

  const unpublished = createWorkflow(store, account, { name: 'Quotes for Damage' });
  saveDraft(store, account, unpublished, {
    trigger: step(triggers.issueReported, { issue_report_type_id: typeNamed('damage') }),
    actions: [step(actions.conciergeAction, { body: 'Please get two quotes for: {{1.issue.title}}' })],
  });

  // These runs are in the past: only their entries are written.
  const everyProperty = Object.values(properties);
  for (let position = 0; position < 20; position++) {
    const at = DateTime.utc().minus({ hours: 2 + (19 - position) * 37 });
    const { passes, ...occasion } = ofStay(store, account, {
      address_id: everyProperty[position % everyProperty.length]?.id ?? 0,
      check_in_date: isoDate(at.plus({ days: 9 })),
      check_out_date: isoDate(at.plus({ days: 12 })),
      total_guests: [6, 2, 8][position % 3] ?? null,
      source_type_name: 'Beds24',
      source_data: { guest_name: guests[position % guests.length] },
      external_id: `R-${900 + position}`,
    });
    for (const workflow of position < 12 ? [running, paused] : [running]) {
      if (!passes(workflow.version.trigger.input_values, workflow.workflow)) continue;
      run(context, workflow, { ...occasion, at }, (type, { title }) => {
        if (type === actions.createTask) return { task: { id: 700 + position, title } };
        return position % 6 === 5 ? fail(422, "The receiver's mailbox is full.") : {};
      });
    }
  }
  return { running: running.workflow, paused: paused.workflow, unpublished };
});
