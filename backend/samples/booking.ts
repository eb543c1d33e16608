import { readAnswers } from '../booking/forms.ts';
import { at } from '../clock.ts';
import { createPlan } from '../jobs/new-plans.ts';
import { chargeAhead } from '../jobs/payment.ts';
import { saveCard } from '../money/methods.ts';
import { sendQuote } from '../outside/pros-asked.ts';
import { callOut } from '../outside/pros-at-work.ts';
import { letterPicture } from '../pictures.ts';
import { welcomePro } from '../pros/lists.ts';
import { createAccount } from '../records/account.ts';
import { addresses, type Address } from '../records/address.ts';
import { findService } from '../records/service.ts';
import { Sample, type SampleContext } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { cardToken } from './cards.ts';
import { sampleMarketplace } from './marketplace.ts';
import { hoursAgo, Place } from './place.ts';
import { property, sanFrancisco } from './properties.ts';

const cleaning = 'regular_cleaning.two_and_a_half_hours';

function homeowner(
  context: SampleContext,
  name: string,
  email: string,
  home: Address,
  first_booking = false,
): Place {
  const [first_name = '', last_name = ''] = name.split(' ');
  const { password } = context.need(sampleAccounts).regular;
  const user = { first_name, last_name, email, password, phone: '+14155550190' };
  const { account_id } = createAccount(context.store, user, { first_booking });
  return new Place(context, account_id, context.store.create(addresses, account_id, home));
}

function weeklyPlan(
  { backEnd, account, property }: Place,
  pro: { id: number },
  date: string,
  price: number | null,
) {
  const order = { address_id: property.id, service_type_key: cleaning, price };
  const starts = [{ date, time: '09:30', homekeeper_ids: [pro.id] }];
  return createPlan(backEnd, account, order, { frequency: 'every_week', starts });
}

/** An account with a card, and a marketplace plan whose next job has lost its pro. A plumbing request has quotes. */
export const sampleWeeklyPlan = new Sample((context) => {
  const { store } = context;
  const { mateo, ingrid, sofia, felix, gus, noor } = context.need(sampleMarketplace);
  const flat = property(sanFrancisco, ['Home', '742 Clayton Street', '94117', 37.7689, -122.4484, 2, 1]);
  const home = homeowner(context, 'Iris Bennett', 'weekly@example.com', flat);
  const { account } = home;
  saveCard(store, account, cardToken());
  for (const pro of [mateo, sofia, felix]) {
    welcomePro(store, account, { address_id: home.property.id, service_type_id: 1 }, pro);
  }

  const [lostItsPro] = weeklyPlan(home, ingrid, home.day(3), 12500);
  at(hoursAgo(48), () => chargeAhead(context, account, lostItsPro.job));
  const notice = { job_id: lostItsPro.job.id, homekeeper_id: ingrid.id, reason: 'of a family visit.' };
  at(hoursAgo(1), () => callOut(context, account, notice));

  const plumbing = findService('plumbing.one_hour');
  const answers = readAnswers(plumbing, {
    input_answers: [
      { input_id: 3, value: 'The upstairs bathroom' },
      { input_id: 4, value: { other: 'The pipes knock' } },
      { input_id: 5, value: [{ shower: 'Shower or tub' }, { other: 'The radiator' }] },
      { input_id: 2, value: [letterPicture('Pipes')] },
    ],
  });
  const withQuotes = home.request(plumbing.key, 5, { answers });
  const { id: job_id, date } = withQuotes.job;
  const offers = (...amounts: number[]) =>
    amounts.map((amount, position) => ({ date, time: `1${position * 3}:00`, amount }));
  sendQuote(context, account, {
    job_id,
    homekeeper_id: gus.id,
    offers: offers(16000, 14500),
    notes: 'Parts are extra.',
  });
  sendQuote(context, account, {
    job_id,
    homekeeper_id: noor.id,
    offers: offers(15000, 15000),
    form: 'times',
  });
  return { home: home.property, lostItsPro, withQuotes };
});

/**
 * An account without a card, in a region without a marketplace. It has a plan with the pro whose link the owner
 * followed.
 */
export const sampleCabin = new Sample((context) => {
  const { carla } = context.need(sampleMarketplace);
  const anchorage = { city: 'Anchorage', add_state: 'AK', timezone: 'America/Anchorage' };
  const cabin = property(anchorage, ['Cabin', '9100 Hillside Drive', '99507', 61.1378, -149.7451, 2, 1]);
  const home = homeowner(context, 'Anders Holm', 'cabin@example.com', cabin);
  weeklyPlan(home, carla, home.day(2), null);
  return { cabin: home.property };
});

/** An account with a card and no plan. This user gets the application's page for trying the variants of booking. */
export const sampleTester = new Sample((context) => {
  const house = property(sanFrancisco, ['Home', '2210 Lake Street', '94121', 37.7859, -122.4826, 3, 2]);
  const home = homeowner(context, 'Quinn Avery', 'qavo905@example.com', house, true);
  saveCard(context.store, home.account, cardToken());
  return { home: home.property };
});
