/*
 * Builds sample jobs in many states by driving the backend's own job functions, apart from one
 * booking note that is written directly. The callbacks first ask the context for accounts, cards,
 * properties and pros, then book or request work through a Place and push it on with quotes,
 * refusals, cancellations or progress reports. Steps wrapped in `at` carry a past time, so their
 * times have to agree with the order of the story they tell. Results are returned under the name
 * of the situation, and dates are offsets from today, so the samples stay current.
 */
import { at } from '../clock.ts';
import { acceptBid } from '../jobs/bids.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import type { Work } from '../jobs/new-jobs.ts';
import { requestPro } from '../jobs/pro-requests.ts';
import { losePro, startSearch } from '../jobs/search.ts';
import { addReservation } from '../outside/guests.ts';
import { counterRequest, declineJob, sendQuote } from '../outside/pros-asked.ts';
import { callOut, reportCancellation, reportNoAccess, reportProgress } from '../outside/pros-at-work.ts';
import { addJobPhoto } from '../outside/pros-photos.ts';
import { letterPicture } from '../pictures.ts';
import type { Bid } from '../records/bid.ts';
import { bookingNotes } from '../records/booking-note.ts';
import type { FormAnswer } from '../records/form-answer.ts';
import { stepsOf } from '../records/search-step.ts';
import { named, Sample, type SampleContext } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleCards } from './cards.ts';
import { sampleChecklists, workThrough } from './checklists.ts';
import { hoursAgo, Place } from './place.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';

// One example of everything that can happen to a job, within two weeks of today.

const cleaning = 'regular_cleaning.two_and_a_half_hours';
/**
 * Shared order details. A booking with another price has to write it after the spread, as in {
 * ...priced, price: 5500 }, or 13800 wins.
 */
const priced = { price: 13800, booked_by: 'Maya Torres' };

/**
 * The shape of value follows the input type: plain text for text_area, one key-to-label object for
 * select, a list of such objects for multiselect and a list of pictures for files.
 */
export const answers: FormAnswer[] = [
  {
    template_input: { type: 'text_area', label: 'What needs the most attention?', data: {} },
    data: { value: 'The oven and the shower doors.' },
  },
  {
    template_input: { type: 'select', label: 'Are there pets?', data: {} },
    data: { value: { dog: 'A dog' } },
  },
  {
    template_input: { type: 'multiselect', label: 'Extras', data: {} },
    data: { value: [{ fridge: 'Inside the fridge' }, { windows: 'Windows' }] },
  },
  {
    template_input: { type: 'files', label: 'Photos', data: { type: 'images' } },
    data: { value: [letterPicture('Oven'), letterPicture('Shower')] },
  },
];

/**
 * Gathers what the rental samples share. The result of sampleCards is dropped, as it is needed
 * here only to exist. The pros are spread last, so a pro keyed account or places would replace
 * that entry.
 */
function rentals(context: SampleContext) {
  context.need(sampleCards);
  const account = context.need(sampleAccounts).rental.account_id;
  const places = named(
    context.need(sampleProperties).rental,
    (property) => new Place(context, account, property),
  );
  return { account, places, ...context.need(samplePros).rental };
}

/** Jobs that look for a pro, or have done so. */
export const sampleSearches = new Sample((context) => {
  const { account, places, rosa, marcus, chloe, nina, omar } = rentals(context);
  // Offers two times at one amount and returns the arguments for acceptBid, so that acceptBid(...,
  // quote(...)) sends the bid before accepting it. The returned 10:00 has to stay one of the
  // offered times.
  const quote = (
    { job }: Work,
    pro: { id: number },
    amount: number,
    more?: Partial<Pick<Bid, 'form' | 'notes' | 'instant_booking'>>,
  ) => {
    const offers = ['10:00', '13:30'].map((time) => ({ date: job.date, time, amount }));
    sendQuote(context, account, { job_id: job.id, homekeeper_id: pro.id, offers, ...more });
    return { job_id: job.id, homekeeper_id: pro.id, date: job.date, time: '10:00' };
  };
  const asked = ({ job }: Work) => stepsOf(context.store, account, job).filter((step) => !step.resolved_at);
  // Refuses for the first step that is still open. homekeeper_id is null if no step is open or the
  // step names no pro.
  const decline = (work: Work, reason?: string) => {
    const homekeeper_id = asked(work)[0]?.homekeeper_id ?? null;
    at(hoursAgo(0.5), () => declineJob(context, account, { job_id: work.job.id, homekeeper_id, reason }));
  };
  // The open steps are read again on every pass, so a step that a refusal brings up is refused
  // too. The loop ends only because declineJob resolves steps. The work is returned so that calls
  // can nest.
  const allDecline = (work: Work) => {
    while (asked(work).length) decline(work);
    return work;
  };
  // Dated an hour ago and decline half an hour ago, so in allDecline(lose(...)) the pro drops out
  // before the others refuse. The reasons passed here are fragments that begin with "of", not full
  // sentences.
  const lose = (work: Work, pro: { id: number }, reason: string) => {
    at(hoursAgo(1), () => callOut(context, account, { job_id: work.job.id, homekeeper_id: pro.id, reason }));
    return work;
  };

  const withQuotes = places.sunsetLoft.request(cleaning, 3, { ...priced, answers });
  decline(withQuotes, 'I am fully booked that day.');
  quote(withQuotes, nina, 13500, { notes: 'I bring my own supplies.' });
  quote(withQuotes, omar, 11000, { form: 'times' });

  const quoteAccepted = places.laJollaCottage.request(cleaning, 5, priced);
  quote(quoteAccepted, omar, 15000);
  acceptBid(context, account, quote(quoteAccepted, nina, 14000, { instant_booking: false }));

  const quoteDeclined = places.northParkBungalow.request(cleaning, 6, priced);
  quote(quoteDeclined, nina, 14500);
  acceptBid(context, account, quote(quoteDeclined, omar, 12000, { instant_booking: false }));
  // Names omar, whose bid was just accepted. The decline helper would not do: it takes the first
  // open step and dates the refusal half an hour back, before the acceptance.
  declineJob(context, account, {
    job_id: quoteDeclined.job.id,
    homekeeper_id: omar.id,
    reason: 'It is too far.',
  });

  // Leaves instant_booking out, where quoteAccepted sets it to false; that is what tells the two
  // situations apart.
  const quoteBooked = places.littleItalyFlat.request(cleaning, 8, priced);
  acceptBid(context, account, quote(quoteBooked, nina, 13000));

  const requestCancelled = places.eastSideStudio.request('handyman.one_hour', 2);
  cancelJob(context, account, { job_id: requestCancelled.job.id });

  // Runs from the inside out: chloe is booked, drops out, and the open steps are refused.
  // startSearch has to follow, or allDecline would refuse the new search as well.
  const substituteAskedFor = allDecline(
    lose(places.raineyStreetCondo.book(cleaning, 7, '09:00', [chloe], priced), chloe, 'of a move.'),
  );
  startSearch(context, account, { job_id: substituteAskedFor.job.id });

  const forTwo = places.hillcrestHouse.book(
    'regular_cleaning.turnover_two_and_a_half_hours',
    2,
    '13:00',
    [nina, omar],
    { ...priced, price: 27500 },
  );
  return {
    withQuotes,
    quoteAccepted,
    quoteDeclined,
    quoteBooked,
    requestCancelled,
    substituteAskedFor,
    failedRequest: allDecline(places.zilkerGardenHouse.request('window_washing.one_hour', 4)),
    lostOneOfTwo: lose(forTwo, omar, 'of a family emergency.'),
    lostItsPro: lose(
      places.oceanBeachStudio.book(cleaning, 4, '14:00', [nina], priced),
      nina,
      'of car trouble.',
    ),
    noSubstitute: allDecline(
      lose(places.hydeParkCraftsman.book(cleaning, 3, '09:00', [chloe], priced), chloe, 'of the flu.'),
    ),
    privateProCancelled: allDecline(
      lose(places.missionHillsCasita.book(cleaning, 5, '08:00', [marcus]), marcus, 'of a double booking.'),
    ),
    // The cards warn of two jobs on the same day.
    bestAvailable: places.sunsetLoft.book('regular_cleaning.one_hour', 9, '08:00', [], {
      ...priced,
      price: 5500,
    }),
    secondOfItsDay: places.sunsetLoft.book('regular_cleaning.one_hour', 9, '15:00', [rosa]),
  };
});

/** Jobs that are going on now, with and without problems, and some that ended days ago. */
export const sampleJobsAtWork = new Sample((context) => {
  const { store } = context;
  const { account, places, marcus, tom, chloe, nina, omar } = rentals(context);
  // Books a job that starts the given minutes from now, negative for the past, and replays the
  // reports in the order given. Without reports the loop does nothing, which noShow relies on.
  const begin = (
    place: Place,
    minutes: number,
    pro: { id: number },
    ...reports: ('checked_in' | 'on_the_way' | 'arrived_at_home')[]
  ) => {
    const work = place.bookIn(minutes, cleaning, [pro], priced);
    for (const [position, progress] of reports.entries()) {
      const where = place.position(progress === 'arrived_at_home' ? 0.03 : 1);
      // Spaces the reports a quarter of an hour apart. With two of them, position 0 gives 2 / 4 =
      // 0.5 hours ago and position 1 gives 1 / 4 = 0.25.
      at(hoursAgo((reports.length - position) / 4), () =>
        reportProgress(context, account, { job_id: work.job.id, progress, position: where }),
      );
    }
    return work;
  };
  const arrived = (place: Place, pro: { id: number }) =>
    begin(place, 0, pro, 'on_the_way', 'arrived_at_home');
  const done = (place: Place, offset: number, pro: { id: number }) => {
    const work = place.book(cleaning, offset, '13:00', [pro], priced);
    // Swaps in the job that place.report returns, so that the rating below is given to that one
    // and not to the job as it was booked.
    return { ...work, job: place.report(work.job) };
  };

  const noAccess = arrived(places.oceanBeachStudio, omar);
  reportNoAccess(context, account, { job_id: noAccess.job.id, position: places.oceanBeachStudio.position() });
  const gaveUp = arrived(places.zilkerGardenHouse, chloe);
  // Two reports, 12 minutes ago and now, set this apart from noAccess, which has a single report
  // and sends a position.
  for (const when of [hoursAgo(0.2), hoursAgo(0)])
    at(when, () => reportNoAccess(context, account, { job_id: gaveUp.job.id }));
  const saidCancelled = begin(places.missionHillsCasita, 0, nina, 'on_the_way');
  reportCancellation(context, account, { job_id: saidCancelled.job.id });
  const noShow = begin(places.eastSideStudio, -30, chloe);
  losePro(context, account, { job_id: noShow.job.id, homekeeper_id: chloe.id, cause: 'no_show' });

  const underWay = places.laJollaCottage.bookIn(-30, cleaning, [nina], {
    ...priced,
    answers,
    custom_fields: { work_order: 'WO-2041' },
  });
  places.laJollaCottage.report(underWay.job);
  workThrough(context, account, underWay.job, context.need(sampleChecklists).rental.turnover, 5);
  // 0.4 hours is 24 minutes, less than the 30 since the start, so the photos fall within the job.
  for (const motif of [0, 1])
    at(hoursAgo(0.4), () =>
      addJobPhoto(context, account, { job_id: underWay.job.id, category: 'before_job', motif }),
    );
  store.create(bookingNotes, account, {
    address_id: underWay.job.address_id,
    booking_id: underWay.booking.id,
    type: 'text',
    text: 'Please put the beach towels into the hall closet.',
    media_url: null,
  });

  const rated = done(places.littleItalyFlat, -4, omar);
  places.littleItalyFlat.rate(rated.job);

  return {
    checkedIn: begin(places.hillcrestHouse, 180, marcus, 'checked_in'),
    onTheWay: begin(places.northParkBungalow, 30, omar, 'checked_in', 'on_the_way'),
    arrived: arrived(places.littleItalyFlat, marcus),
    underWay,
    noAccess,
    gaveUp,
    saidCancelled,
    noShow,
    rated,
    unrated: done(places.sunsetLoft, -2, nina),
    neverReported: places.hillcrestHouse.book('handyman.one_hour', -3, '10:00', [tom], {
      ...priced,
      price: 6000,
    }),
  };
});

/** Sends two pro requests: one waits for the pro, and for the other the pro has proposed other times. */
function askTwice(place: Place, first: { id: number }, second: { id: number }) {
  const { backEnd, account } = place;
  // Gives every date the same three times, so days(2, 3) makes two dates with six possible starts.
  const days = (...offsets: number[]) =>
    offsets.map((offset) => ({ date: place.day(offset), times: ['09:00', '09:30', '10:00'] }));
  const request = { address_id: place.property.id, service_type_key: cleaning, price: 12500 };
  const pending = requestPro(backEnd, account, {
    ...request,
    homekeeper_id: first.id,
    request_times: days(2, 3),
    answers,
  });
  const countered = requestPro(backEnd, account, {
    ...request,
    homekeeper_id: second.id,
    request_times: days(4),
  });
  // Days 5, 6 and 8 leave out day 4, the one asked for. countered remains the value from
  // requestPro, as the result of this call is not kept.
  counterRequest(backEnd, account, { request_id: countered.id, request_times: days(5, 6, 8) });
  return { pending, countered };
}

export const sampleProRequests = new Sample((context) => {
  const { places, rosa, marcus } = rentals(context);
  return askTwice(places.hillcrestHouse, rosa, marcus);
});

/** A stay that overlaps another, with a job booked by hand for its last day, and a stay that was cut short. */
export const sampleOddStays = new Sample((context) => {
  const { account, places, marcus } = rentals(context);
  const { laJollaCottage: cottage, hillcrestHouse: house } = places;
  // The check-out on day 10 is also the day of the blocking job below, so the two offsets have to
  // change together.
  const overlapping = addReservation(context, account, {
    address_id: cottage.property.id,
    check_in_date: cottage.day(6),
    check_out_date: cottage.day(10),
    total_guests: 2,
    total_pets: 1,
    source_data: { summary: 'Reserved', uid: 'HM4K2P9X', guest: { first_name: 'Ines', language: 'pt' } },
  });
  // Runs from yesterday to tomorrow, so today lies within the dates of a stay that is no longer
  // active.
  const cutShort = addReservation(context, account, {
    address_id: house.property.id,
    check_in_date: house.day(-1),
    check_out_date: house.day(1),
    status: 'inactivated_after_check_in',
  });
  return {
    overlapping,
    cutShort,
    blocking: cottage.book(cleaning, 10, '12:00', [marcus], { booked_by: 'Maya Torres' }),
  };
});

/** What the homeowner's cards show. */
export const sampleHomeSituations = new Sample((context) => {
  const { account_id } = context.need(sampleAccounts).regular;
  context.need(sampleCards);
  const { amara, lena } = context.need(samplePros).regular;
  const home = new Place(context, account_id, context.need(sampleProperties).regular.home);
  const order = { price: 12500, booked_by: 'Noah Lindqvist' };
  const unrated = home.book(cleaning, -2, '14:00', [lena], order);
  home.report(unrated.job);
  return { unrated, request: home.request('window_washing.one_hour', 9), ...askTwice(home, amara, lena) };
});
