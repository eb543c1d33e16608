import type { BackEnd } from '../http.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import { pay } from '../money/paying.ts';
import { payParking, setTip } from '../money/tips.ts';
import { callOut, completeJob, reportProgress } from '../outside/pros-at-work.ts';
import { addJobPhoto, uploadJobFile } from '../outside/pros-photos.ts';
import { sendBill } from '../outside/pros.ts';
import { bookingNotes } from '../records/booking-note.ts';
import type { Checklist } from '../records/checklist.ts';
import { invoices } from '../records/invoice.ts';
import { sharesOf } from '../records/job-pro.ts';
import { timeJob, type Job } from '../records/job.ts';
import { named, Sample } from '../sample.ts';
import type { Stored } from '../store.ts';
import { sampleAccounts } from './account.ts';
import { sampleCards } from './cards.ts';
import { sampleChecklists, workThrough } from './checklists.ts';
import { answers } from './job-situations.ts';
import { Place } from './place.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';

const cleaning = 'regular_cleaning.two_and_a_half_hours';
const priced = { price: 12500, booked_by: 'Maya Torres' };

/** So many minutes after the job's start. */
const after = ({ store }: BackEnd, account: number, job: Stored<Job>, minutes: number): string =>
  timeJob(store, account, job).start.plus({ minutes }).toJSDate().toISOString();

/** All the ways a job can have ended, yesterday: they lead the rental account's history. */
export const samplePastJobs = new Sample((context) => {
  const { store, need } = context;
  need(sampleCards);
  const account = need(sampleAccounts).rental.account_id;
  const { nina, omar, marcus, tom } = need(samplePros).rental;
  const { turnover, midStay } = need(sampleChecklists).rental;
  const at = named(need(sampleProperties).rental, (property) => new Place(context, account, property));
  const when = (job: Stored<Job>, minutes: number) => ({
    job_id: job.id,
    at: after(context, account, job, minutes),
  });

  const lateCancellation = at.missionHillsCasita.book(cleaning, -1, '16:30', [nina], priced);
  reportProgress(context, account, { ...when(lateCancellation.job, -600), progress: 'checked_in' });
  cancelJob(context, account, when(lateCancellation.job, -180));

  const withoutPro = at.northParkBungalow.request(cleaning, -1, priced);
  cancelJob(context, account, when(withoutPro.job, -60));

  const droppedOut = at.hillcrestHouse.book(cleaning, -1, '16:00', [omar], priced);
  reportProgress(context, account, { ...when(droppedOut.job, -600), progress: 'checked_in' });
  callOut(context, account, { ...when(droppedOut.job, -240), homekeeper_id: omar.id, reason: 'Car trouble' });
  cancelJob(context, account, when(droppedOut.job, -120));

  const done = (place: Place, time: string) => {
    const work = place.book(cleaning, -1, time, [marcus], { ...priced, price: 10000 });
    workThrough(context, account, work.job, midStay);
    return { ...work, job: place.report(work.job) };
  };
  const bill = (job: Stored<Job>) =>
    sendBill(context, account, {
      homekeeper_id: marcus.id,
      address_id: job.address_id,
      job_id: job.id,
      amount: 10000,
      created_at: after(context, account, job, 160),
    });
  const paidBill = done(at.missionHillsCasita, '12:30');
  const { id: invoice_id, amount } = bill(paidBill.job);
  const fee = { amount: 300, percentage: 3 };
  pay(context, account, {
    ...when(paidBill.job, 200),
    purpose: 'bill',
    invoice_id,
    homekeeper_id: marcus.id,
    amount,
    fee,
  });
  store.update(invoices, account, invoice_id, { amount_due: 0, full_paid: true });
  const openBill = done(at.northParkBungalow, '15:30');
  bill(openBill.job);

  return {
    full: addFullJob(at.oceanBeachStudio, turnover, nina, omar),
    lateCancellation,
    withoutPro,
    droppedOut,
    paidBill,
    openBill,
    noBill: done(at.hillcrestHouse, '18:30'),
    notCompleted: at.missionHillsCasita.book('handyman.one_hour', -1, '18:00', [tom], {
      ...priced,
      price: 4550,
    }),
  };
});

/** A job of two pros, with everything that a past job can show. */
function addFullJob(place: Place, checklist: Stored<Checklist>, ...pros: { id: number }[]) {
  const { backEnd, account } = place;
  const { store } = backEnd;
  const order = { ...priced, price: 25000, answers };
  const { job, booking } = place.book(
    'regular_cleaning.turnover_two_and_a_half_hours',
    -1,
    '19:00',
    pros,
    order,
  );
  const when = (minutes: number) => ({ job_id: job.id, at: after(backEnd, account, job, minutes) });

  const note = { address_id: job.address_id, booking_id: booking.id, text: null, media_url: null };
  store.create(bookingNotes, account, {
    ...note,
    type: 'text',
    text: 'Please make the bed as in this picture.',
  });
  store.create(bookingNotes, account, {
    ...note,
    type: 'image',
    media_url: uploadJobFile(backEnd, account, when(-3000)),
  });

  for (const [position, { id: homekeeper_id }] of pros.entries()) {
    const steps = [
      ['on_the_way', -30, position ? -2 : 3],
      ['arrived_at_home', -5, position ? -0.5 : 0.6],
      ['in_progress', 0, 0.02],
    ] as const;
    for (const [progress, minutes, distance] of steps) {
      const report = {
        ...when(minutes + position),
        homekeeper_id,
        progress,
        position: place.position(distance),
      };
      reportProgress(backEnd, account, report);
    }
    addJobPhoto(backEnd, account, { ...when(5), homekeeper_id, category: 'before_job', motif: position });
    addJobPhoto(backEnd, account, {
      ...when(140),
      homekeeper_id,
      category: 'after_job',
      motif: position + 3,
      ...(position > 0 && { position: null }),
    });
  }
  addJobPhoto(backEnd, account, { ...when(145), category: 'after_job', media_format: 'video' });
  workThrough(backEnd, account, job, checklist);
  const completed = completeJob(backEnd, account, { ...when(150), position: place.position(), minutes: 150 });

  for (const [position, { id: homekeeper_job_id }] of sharesOf(store, account, job).entries()) {
    if (position) payParking(backEnd, account, { ...when(170), homekeeper_job_id, amount: 800 });
    else setTip(backEnd, account, { ...when(165), homekeeper_job_id, amount: 1000 });
  }
  return { job: completed, booking };
}
