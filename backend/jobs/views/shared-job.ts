/*
 * Puts together the public view of one job: place, pros, reports, checklist, pictures and bill. It
 * works with a store and an account number instead of a session, and shares the division of pros
 * and the durations with the job detail. Fields are mostly picked one by one, so a new field in a
 * record doesn't show up here by itself.
 */
import { DateTime } from 'luxon';
import type { SharedJob } from '../../../src/models/shared-job.ts';
import { fail } from '../../http.ts';
import { showTips } from '../../money/tips.ts';
import { jobBilling } from '../../money/views.ts';
import { placeOf } from '../../records/address.ts';
import { jobMedias } from '../../records/job-media.ts';
import { isCancelled, timeJob, type Job } from '../../records/job.ts';
import { findPro, phoneNumbersOf } from '../../records/pro.ts';
import { findService } from '../../records/service.ts';
import type { Store, Stored } from '../../store.ts';
import { showRooms } from '../checklist.ts';
import { sharesByState, showDurations } from './job-detail.ts';
import { showTimelines } from './parts.ts';

/** What a job's public link shows. Anybody may read it, so no record is sent whole. */
export function showSharedJob(store: Store, account: number, job: Stored<Job>): SharedJob {
  const { address_name, address1, address2, city, zip, latitude, longitude, timezone } =
    placeOf(store, account, job.address_id) ?? fail(404, 'This link does not exist any more.');
  const { active, inactive } = sharesByState(store, account, job);
  // As in the owner's report, a platform job without pros shows the last pro who left.
  const shares = inactive && !active.length && !job.is_private ? [inactive] : active;
  const { full_paid, details } = jobBilling(store, account, job);
  // A date without a time is read as midnight in the property's zone and sent with its offset, so
  // the day is fixed to that place. Text that can't be read as a date is passed on unchanged.
  const charges = details.map((charge) => ({
    ...charge,
    date: DateTime.fromISO(charge.date, { zone: timezone }).toISO() ?? charge.date,
  }));
  // Cancellation is read from the stored job; otherwise `timeJob` supplies the progress.
  const state = isCancelled(job) ? 'cancelled' : timeJob(store, account, job).job_progress;
  // Of each pro only the name and phone are sent. `homekeeper_job` describes the first share alone
  // and is undefined without one. For a private job the bill is null, although it was worked out
  // above.
  return {
    job: {
      id: job.id,
      is_private: job.is_private,
      date: job.date,
      start_time: job.start_time,
      job: { state, city, zip },
      activity_timelines: showTimelines({ store, account: { id: account } }, job),
    },
    address: { address: address1, unit: address2, address_name, address1, latitude, longitude },
    homekeepers: shares
      .flatMap(({ homekeeper_id }) => findPro(store, account, homekeeper_id) ?? [])
      .map((pro) => ({ name: pro.name, phone: phoneNumbersOf(pro).phone })),
    service_type_details: { name: findService(job.service_type_key).name },
    homekeeper_job: shares[0] && {
      tips: showTips(store, account, job),
      job_durations: showDurations(store, account, shares[0]),
    },
    rooms: showRooms(store, account, job).map((room) => ({
      ...room,
      // Leaves out the note for the pro, which may say where the key is.
      todos: room.todos.map((toDo) => ({ ...toDo, note: undefined })),
    })),
    job_medias: store
      .where(jobMedias, account, 'job_id', job.id)
      .map(({ media_url, media_format, category }) => ({ media_url, media_format, category })),
    billing_info: job.is_private ? null : { full_paid, details: charges },
  };
}
