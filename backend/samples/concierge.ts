import { DateTime } from 'luxon';
import { at } from '../clock.ts';
import { customerWrites, openItem, assistantWrites, type NewItem } from '../concierge/tickets.ts';
import type { UpsellKind } from '../concierge/upsells.ts';
import { guestAsksForUpsell } from '../outside/guests.ts';
import { uploadAddress } from '../outside/object-storage.ts';
import { staffCompletes, staffReplies } from '../outside/support-staff.ts';
import { roomPicture } from '../pictures.ts';
import {
  conciergeItems,
  conciergeRules,
  conciergeSuggestions,
  type TicketStatus,
} from '../records/concierge-item.ts';
import { timeJob } from '../records/job.ts';
import { reservations } from '../records/reservation.ts';
import { named, Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { samplePastJobs } from './job-history.ts';
import { sampleIssueReports } from './maintenance.ts';
import { messageFiles } from './message-files.ts';
import { hoursAgo } from './place.ts';
import { sampleProperties, type RentalName } from './properties.ts';
import { sampleSchedule } from './schedule.ts';

type Request = [
  key: string,
  subject: string,
  body: string,
  daysAgo: number,
  status: TicketStatus,
  reply?: string,
];

// The staff's replies are older than a day, so their notifications count as read.
const requests = {
  carpets: [
    'concierge_task',
    'Find a carpet cleaner',
    'Please get three quotes for Sunset Loft.',
    2,
    'waiting_on_vesk',
  ],
  keys: [
    'concierge_task',
    'Have spare keys made',
    'Two sets for each house in Austin.',
    3,
    'waiting_on_customer',
    'Where shall we send the keys?',
  ],
  checklist: [
    'concierge_task',
    'Add my pool checklist',
    'Skim, vacuum, test the water, empty the baskets.',
    9,
    'completed',
    'The checklist is in your account.',
  ],
  windows: [
    'concierge_task',
    'Arrange window washing',
    'All houses in San Diego, before the season.',
    40,
    'closed',
    'As you asked, we have called this off.',
  ],
  calendar: [
    'how_to',
    'How do I share my calendar?',
    'My co-host should see the jobs.',
    3,
    'waiting_on_customer',
    'Add them under **Users**. Shall they see all properties?',
  ],
  api: [
    'developer',
    'Webhook for finished jobs',
    'Which event tells that a job is done?',
    4,
    'waiting_on_vesk',
  ],
  sync: [
    'integration',
    'A reservation is missing',
    'Last weekend did not come over.',
    12,
    'completed',
    'The link had expired. It syncs again.',
  ],
  toDos: [
    'to_do_help',
    'Photos for each room',
    'Can a checklist ask for a photo of each room?',
    45,
    'closed',
    'Yes, each to-do can require one.',
  ],
} satisfies Record<string, Request>;

/** Tasks and requests of the rental account, in all four states. */
export const sampleConciergeItems = new Sample((context) => {
  const { store, need } = context;
  const by = need(sampleAccounts).rental;
  const account = by.account_id;
  const open = (item: NewItem) => openItem(context, account, item);

  const plain = named(requests, ([key, subject, body, daysAgo, status, content]: Request) => {
    const item = at(hoursAgo(24 * daysAgo), () => open({ type: `support.${key}`, data: { subject, body } }));
    at(hoursAgo(24 * daysAgo - 2), () => {
      if (content) staffReplies(context, account, { id: item.id, content });
      if (status === 'completed' || status === 'closed')
        staffCompletes(context, account, { id: item.id, status });
    });
    return item;
  });

  const key = 'concierge-attachments/sample/bathroom.svg';
  store.saveFile(uploadAddress(key), { type: 'image/svg+xml', metadata: {}, body: roomPicture(3) });
  const { job } = need(samplePastJobs).full;
  const job_datetime = timeJob(store, account, job).start.toISO();
  const jobIssue = at(hoursAgo(4), () =>
    open({
      type: 'support.job_issue',
      data: {
        subject: 'Towels were left in the dryer',
        body: 'The guests found no towels.',
        attachments: [key],
      },
      address_id: job.address_id,
      custom: { job_id: job.id, job_datetime, privateJob: false },
    }),
  );
  const files = messageFiles(store);
  const quote = files.pdf('key-quote', ['Spare keys', '8 sets: $64']);
  at(hoursAgo(60), () =>
    staffReplies(context, account, {
      id: plain.keys.id,
      content: 'Here is the quote.',
      attachments: [quote],
    }),
  );

  const long = at(hoursAgo(300), () =>
    open({ type: 'support.other', data: { subject: 'Getting ready for the season', body: 'Question 1' } }),
  );
  for (let turn = 1; turn <= 60; turn++) {
    const asked = 301 - turn;
    if (turn > 1)
      at(hoursAgo(asked), () =>
        customerWrites(context, account, long.id, { content: `Question ${turn}`, by }),
      );
    at(hoursAgo(asked - 0.1), () =>
      assistantWrites(context, account, long.id, { content: `Answer ${turn}` }),
    );
  }

  const note = (header_text: string, created_by: string, blocks: string[]) => {
    const created_at = hoursAgo(24 * 20);
    const { id } = store.create(conciergeItems, account, {
      address_id: null,
      type: 'support.how_to',
      header_text,
      created_by,
      created_at,
      updated_at: created_at,
      is_marked_done: false,
      metadata: {},
      components: [],
    });
    const components = [{ id, key: 'multiline_text' as const, value: blocks.map((html) => ({ html })) }];
    store.update(conciergeItems, account, id, { components });
    return { id };
  };
  const textBlocks = note('Welcome to your concierge', 'Admin', [
    '<b>We are here to help.</b>',
    'Ask us a question, or give us a task.',
  ]);
  const byGenome = note('Add access notes', 'Genome', ['Pros find their way in faster with access notes.']);

  const { ants } = need(sampleIssueReports);
  const step = (subject: string, body: string, scheduled: string) =>
    at(hoursAgo(24), () =>
      open({
        type: 'support.concierge_task',
        data: { subject, body, scheduled },
        address_id: ants.address_id,
        issue_report_id: ants.id,
      }),
    );
  const plan = [
    step('Book pest control', 'Find a licensed pro who can come this week.', 'Immediate'),
    step(
      'Check the kitchen again',
      'Ask the next cleaner to look for ants.',
      DateTime.now().plus({ days: 7 }).toISODate(),
    ),
  ];
  return { ...plain, jobIssue, long, textBlocks, byGenome, plan };
});

export const sampleConciergeRules = new Sample(({ store, need }) => {
  const account = need(sampleAccounts).rental.account_id;
  for (const description of [
    'Ask me before you spend more than $200.',
    'Never schedule repairs while guests are staying.',
    'Prefer pros who have worked at the property before.',
  ])
    store.create(conciergeRules, account, { description });
  store.create(conciergeSuggestions, account, {
    description: 'Have the gutters cleaned each autumn.',
    is_dismissed: false,
  });
});

const upsells = {
  earlyCheckIn: ['sunsetLoft', 'early_checkin'],
  lateCheckOut: ['laJollaCottage', 'late_checkout'],
  midstayCleaning: ['southCongressCasa', 'midstay_cleaning'],
} satisfies Record<string, [RentalName, UpsellKind]>;

/** One upsell of each kind, for the next guests at a property. */
export const sampleUpsells = new Sample((context) => {
  const { store, need } = context;
  need(sampleSchedule);
  const account = need(sampleAccounts).rental.account_id;
  const today = DateTime.now().toISODate();
  return named(upsells, ([property, kind]: [RentalName, UpsellKind], position) => {
    const stays = store.where(
      reservations,
      account,
      'address_id',
      need(sampleProperties).rental[property].id,
    );
    const next = stays.find(({ check_in_date }) => check_in_date > today);
    if (!next) throw new Error(`The samples have no coming stay at ${property}.`);
    return at(hoursAgo(5 + position), () =>
      guestAsksForUpsell(context, account, { reservation_id: next.id, kind }),
    );
  });
});
