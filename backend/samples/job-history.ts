import { at } from '../clock.ts';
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

/** The time `minutes` after the job's start. */
const after = ({ store }: BackEnd, account: number, job: Stored<Job>, minutes: number): string =>
  timeJob(store, account, job).start.plus({ minutes }).toJSDate().toISOString();

/** Jobs of yesterday that ended in every possible way. They come first in the rental account's history. */
export const samplePastJobs = new Sample((context) => {
  const { store, need } = context;
  need(sampleCards);
  const account = need(sampleAccounts).rental.account_id;
  const { nina, omar, marcus, tom } = need(samplePros).rental;
  const { turnover, midStay } = need(sampleChecklists).rental;
  const places = named(need(sampleProperties).rental, (property) => new Place(context, account, property));
  const cancel = (job: Stored<Job>, minutes: number) =>
    at(after(context, account, job, minutes), () => cancelJob(context, account, { job_id: job.id }));
  const checkIn = (job: Stored<Job>) =>
    at(after(context, account, job, -600), () =>
      reportProgress(context, account, { job_id: job.id, progress: 'checked_in' }),
    );

  const lateCancellation = places.missionHillsCasita.book(cleaning, -1, '16:30', [nina], priced);
  checkIn(lateCancellation.job);
  cancel(lateCancellation.job, -180);

  const withoutPro = places.northParkBungalow.request(cleaning, -1, priced);
  cancel(withoutPro.job, -60);

  const droppedOut = places.hillcrestHouse.book(cleaning, -1, '16:00', [omar], priced);
  checkIn(droppedOut.job);
  at(after(context, account, droppedOut.job, -240), () =>
    callOut(context, account, {
      job_id: droppedOut.job.id,
      homekeeper_id: omar.id,
      reason: 'Car trouble',
    }),
  );
  cancel(droppedOut.job, -120);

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
  const paidBill = done(places.missionHillsCasita, '12:30');
  const { id: invoice_id, amount } = bill(paidBill.job);
  const fee = { amount: 300, percentage: 3 };
  at(after(context, account, paidBill.job, 200), () =>
    pay(context, account, {
      purpose: 'bill',
      invoice_id,
      job_id: paidBill.job.id,
      homekeeper_id: marcus.id,
      amount,
      fee,
    }),
  );
  store.update(invoices, account, invoice_id, { amount_due: 0, full_paid: true });
  const openBill = done(places.northParkBungalow, '15:30');
  bill(openBill.job);

  return {
    full: addFullJob(places.oceanBeachStudio, turnover, nina, omar),
    lateCancellation,
    withoutPro,
    droppedOut,
    paidBill,
    openBill,
    noBill: done(places.hillcrestHouse, '18:30'),
    notCompleted: places.missionHillsCasita.book('handyman.one_hour', -1, '18:00', [tom], {
      ...priced,
      price: 4550,
    }),
  };
});

/** Adds a job of two pros, with everything that a past job can show. */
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
  const job_id = job.id;
  const later = <Result>(minutes: number, act: Parameters<typeof at<Result>>[1]) =>
    at(after(backEnd, account, job, minutes), act);

  const note = { address_id: job.address_id, booking_id: booking.id, text: null, media_url: null };
  store.create(bookingNotes, account, {
    ...note,
    type: 'text',
    text: 'Please make the bed as in this picture.',
  });
  store.create(bookingNotes, account, {
    ...note,
    type: 'image',
    media_url: later(-3000, () => uploadJobFile(backEnd, account, { job_id })),
  });

  for (const [position, { id: homekeeper_id }] of pros.entries()) {
    const steps = [
      ['on_the_way', -30, position ? -2 : 3],
      ['arrived_at_home', -5, position ? -0.5 : 0.6],
      ['in_progress', 0, 0.02],
    ] as const;
    for (const [progress, minutes, distance] of steps) {
      const report = { job_id, homekeeper_id, progress, position: place.position(distance) };
      later(minutes + position, () => reportProgress(backEnd, account, report));
    }
    const photo = { job_id, homekeeper_id };
    later(5, () => addJobPhoto(backEnd, account, { ...photo, category: 'before_job', motif: position }));
    later(140, () =>
      addJobPhoto(backEnd, account, {
        ...photo,
        category: 'after_job',
        motif: position + 3,
        ...(position > 0 && { position: null }),
      }),
    );
  }
  later(145, () => addJobPhoto(backEnd, account, { job_id, category: 'after_job', media_format: 'video' }));
  workThrough(backEnd, account, job, checklist);
  const completed = later(150, () =>
    completeJob(backEnd, account, { job_id, position: place.position(), minutes: 150 }),
  );

  for (const [position, { id: homekeeper_job_id }] of sharesOf(store, account, job).entries()) {
    if (position) later(170, () => payParking(backEnd, account, { job_id, homekeeper_job_id, amount: 800 }));
    else later(165, () => setTip(backEnd, account, { job_id, homekeeper_job_id, amount: 1000 }));
  }
  return { job: completed, booking };
}
