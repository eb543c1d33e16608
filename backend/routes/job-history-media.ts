/*
 * Lists, saves and deletes the photos and videos of jobs. Each record belongs to one job and also
 * carries the address of that job and the member who added it. Only file addresses pass through
 * here, not the files themselves. Saving skips what the job already has, so a client may send the
 * same list again.
 */
import { z } from 'zod';
import type { JobMedia } from '../../src/models/job-media.ts';
import { body, id, text, type App } from '../http.ts';
import { listOf, query } from '../query.ts';
import { jobMedias } from '../records/job-media.ts';
import { jobs } from '../records/job.ts';
import { find } from '../resource.ts';
import { signedIn } from '../session.ts';

const path = '/api/v1/customer/job-medias';

/**
 * Takes 1 to 100 files for one job. An address must be a full web address or a path under
 * /storage/, without spaces.
 */
const newMedias = z.object({
  job_id: id,
  job_medias: z
    .array(
      z.object({
        media_url: text.regex(/^(https?:\/\/|\/storage\/)\S+$/, 'This is not the address of a file.'),
        media_format: z.enum(['photo', 'video']),
        category: z.enum(['before_job', 'after_job']),
      }),
    )
    .min(1)
    .max(100),
});

/** The photos and videos from before and after a job. */
export default function (app: App): void {
  app.get(`${path}/`, (c) => {
    const session = signedIn(c);
    const { job_ids } = query(c, z.object({ job_ids: listOf(id) }));
    // Files come grouped in the order of the requested jobs. Every id is looked up, so one unknown
    // job fails the whole request.
    return c.json(
      job_ids.flatMap((job) =>
        session.store.where(jobMedias, session.account.id, 'job_id', find(session, jobs, job).id),
      ) satisfies JobMedia[],
    );
  });

  app.post(path, async (c) => {
    const session = signedIn(c);
    const { store, account, user } = session;
    const { job_id, job_medias } = await body(c, newMedias);
    const { address_id } = find(session, jobs, job_id);
    const known = store.where(jobMedias, account.id, 'job_id', job_id);
    // Addresses of files in the local storage are stored without the server, because its port may change.
    const storage = `${new URL(c.req.url).origin}/storage/`;
    const saved = store.transaction(() =>
      job_medias.map((media) => {
        // Shortened before the comparison below, as known holds the short form: a.jpg in this
        // server's storage becomes /storage/a.jpg. Addresses on other servers stay as they are.
        const media_url = media.media_url.replace(storage, '/storage/');
        // A file the job already has is returned as it was stored, and nothing new is written for
        // it. The answer therefore has one record for each one sent, in the same order.
        return (
          known.find((other) => other.media_url === media_url) ??
          store.create(jobMedias, account.id, {
            ...media,
            media_url,
            address_id,
            job_id,
            uploaded_by_id: user.id,
            uploaded_by_type: 'CustomerMember',
          })
        );
      }),
    );
    return c.json(saved);
  });

  app.delete(`${path}/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    // The lookup comes first, so an id the session cannot find ends the request before anything is
    // removed.
    session.store.remove(jobMedias, session.account.id, find(session, jobMedias, c.req.param('id')).id);
    return c.body(null, 204);
  });
}
