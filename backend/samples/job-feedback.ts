import { openDispute } from '../feedback/disputes.ts';
import { rateShare } from '../feedback/rating.ts';
import { askForParking, counterDispute } from '../outside/pros-after-the-job.ts';
import { conciergeItems } from '../records/concierge-item.ts';
import { sharesOf } from '../records/job-pro.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleCards } from './cards.ts';
import { hoursAgo, Place } from './place.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';

/** Finished jobs that wait for the customer, with a parking request and a countered dispute. */
export const sampleFeedback = new Sample((context) => {
  context.need(sampleCards);
  const account = context.need(sampleAccounts).rental.account_id;
  const { nina, omar } = context.need(samplePros).rental;
  const place = new Place(context, account, context.need(sampleProperties).rental.northParkBungalow);
  const done = (offset: number, pros: { id: number }[]) => {
    const service = `regular_cleaning.${pros.length > 1 ? 'turnover_' : ''}two_and_a_half_hours`;
    const work = place.book(service, offset, '15:00', pros, { price: 12500 * pros.length });
    return { ...work, job: place.report(work.job) };
  };

  const parking = done(-3, [nina, omar]);
  askForParking(context, account, { job_id: parking.job.id, amount: 1500 });

  const countered = done(-6, [omar]);
  for (const { id: homekeeper_job_id } of sharesOf(context.store, account, countered.job)) {
    const answers = { 'what_happened.didnt_finish': true, 'didnt_finish.cleaned_slowly': true };
    rateShare(context, account, { homekeeper_job_id, type: 'negative', answers });
    openDispute(context, account, {
      homekeeper_job_id,
      cashback_type: 'credit',
      percentage: 40,
      message: 'The second bathroom was not cleaned.',
    });
  }
  const { concierge_item_id } = counterDispute(context, account, {
    job_id: countered.job.id,
    percentage: 20,
    message: 'I am sorry. The kitchen took far longer than planned.',
  });
  const time = hoursAgo(48);
  context.store.update(conciergeItems, account, concierge_item_id, { created_at: time, updated_at: time });
  return { parking, countered };
});
