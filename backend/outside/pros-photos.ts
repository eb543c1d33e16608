import { randomUUID } from 'node:crypto';
import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { roomPicture, shortVideo } from '../pictures.ts';
import { addresses } from '../records/address.ts';
import { jobMedias, type JobMedia } from '../records/job-media.ts';
import { sharesOf } from '../records/job-pro.ts';
import { findJob } from '../records/job.ts';
import type { Stored } from '../store.ts';
import { fileAddress } from './object-storage.ts';

interface Shot {
  job_id: number;
  /** By default a photo. */
  media_format?: JobMedia['media_format'];
  /** By default the property's position. Null if the camera records none. */
  position?: { latitude: number; longitude: number } | null;
  /** Each number shows another room. */
  motif?: number;
}

/** Uploads a pro's file with its date and place. Returns the address, which is all that a to-do's photo needs. */
export function uploadJobFile({ store }: BackEnd, account: number, shot: Shot): string {
  const { job_id, media_format = 'photo', motif = 0 } = shot;
  const property = store.get(addresses, account, findJob(store, account, job_id).address_id);
  const position = shot.position === undefined ? property : shot.position;
  const isPhoto = media_format === 'photo';
  const address = fileAddress(`jobs/${job_id}/job-medias/${randomUUID()}.${isPhoto ? 'svg' : 'mp4'}`);
  store.saveFile(address, {
    type: isPhoto ? 'image/svg+xml' : 'video/mp4',
    body: isPhoto ? roomPicture(motif) : shortVideo(),
    metadata: {
      date: now(),
      timezone: property?.timezone ?? 'UTC',
      ...(position?.latitude && {
        latitude: String(position.latitude),
        longitude: String(position.longitude),
      }),
    },
  });
  return address;
}

/** Adds a photo or video of before or after the job, by default from the job's first pro. */
export function addJobPhoto(
  backEnd: BackEnd,
  account: number,
  { category, homekeeper_id, ...shot }: Shot & { category: JobMedia['category']; homekeeper_id?: number },
): Stored<JobMedia> {
  const { store } = backEnd;
  const share =
    sharesOf(store, account, { id: shot.job_id }).find(
      (share) => homekeeper_id === undefined || share.homekeeper_id === homekeeper_id,
    ) ?? fail(422, 'This pro is not on this job.');
  return store.create(jobMedias, account, {
    address_id: share.address_id,
    job_id: shot.job_id,
    media_url: uploadJobFile(backEnd, account, shot),
    media_format: shot.media_format ?? 'photo',
    category,
    uploaded_by_id: share.homekeeper_id,
    uploaded_by_type: 'User',
  });
}
