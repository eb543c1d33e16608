import { acceptProposal } from '../bills/proposals.ts';
import { markAsPaid } from '../bills/settling.ts';
import { createJob } from '../jobs/new-jobs.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { sendBill, sendProposal } from '../outside/pros.ts';
import { addClient } from '../outside/pros-clients.ts';
import { paymentTypes } from '../records/invoice.ts';
import { Sample, type SampleContext } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { daysAgo } from './place.ts';
import { property, sanFrancisco } from './properties.ts';

const pro = {
  name: 'Ines Duarte',
  team_name: 'Duarte Home Care',
  email: 'ines.duarte@example.com',
  phone: '+14155550191',
};

/**
 * Adds a client with two properties, four paid bills and an open one. A pending and an accepted proposal are for one
 * property, and another two for both.
 */
function addSampleClient(context: SampleContext, client: Parameters<typeof addClient>[1]['client']) {
  const properties = [
    property(sanFrancisco, ['Home', '268 Chenery Street', '94131', 37.7383, -122.4267, 3, 2]),
    {
      ...property(sanFrancisco, ['Garden Flat', '915 Cole Street', '94117', 37.7654, -122.4499, 1, 1]),
      address2: '2',
    },
  ];
  const added = addClient(context, { pro, client, properties });
  const { account_id, homekeeper_id, address_ids: both } = added;
  const [home = 0] = both;

  for (const days of [59, 45, 31, 17, 3]) {
    const bill = { homekeeper_id, address_id: home, amount: 11_000, created_at: daysAgo(days) };
    const sent = sendBill(context, account_id, bill);
    if (days > 3) markAsPaid(context, sent, paymentTypes.Check);
  }

  const offers = [
    [
      both,
      'regular_cleaning.four_hours',
      'spring cleaning',
      24_000,
      'Every room from top to bottom.\nSupplies are included.',
    ],
    [[home], 'carpet_cleaning.one_hour', 'carpet shampoo', 6500, 'The living room and the stairs.'],
    [
      [home],
      'regular_cleaning.two_and_a_half_hours',
      'regular cleaning',
      11_000,
      'Kitchen, bathrooms and floors.',
    ],
    [
      both,
      'regular_cleaning.one_hour',
      'quick tidy-up',
      5500,
      'Beds, dishes and bins between two cleanings.',
    ],
  ] as const;
  for (const [
    position,
    [address_ids, service_type_key, service_name, price, description],
  ] of offers.entries()) {
    const sent = sendProposal(context, account_id, {
      homekeeper_id,
      service_type_key,
      service_name,
      price,
      description,
      address_ids: [...address_ids],
      created_at: daysAgo(2 + position * 6),
    });
    if (position >= 2) acceptProposal(context.store, sent);
  }
  return { ...added, home };
}

/** Two clients of one pro. The links to their hubs are in /local/mails. new.client@example.com has no sign-in yet. */
export const sampleClientHubs = new Sample((context) => {
  const active = addSampleClient(context, context.need(sampleAccounts).client);
  createJob(
    context,
    active.account_id,
    { address_id: active.home, service_type_key: 'regular_cleaning.two_and_a_half_hours', price: 11_000 },
    { date: addDays(todayAt(sanFrancisco), 10), time: '10:00', homekeeper_ids: [active.homekeeper_id] },
  );
  const newcomer = { first_name: 'Dana', last_name: 'Whitfield', email: 'new.client@example.com' };
  return { active, withoutAccount: addSampleClient(context, newcomer) };
});
