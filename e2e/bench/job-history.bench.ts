/*
 * Times the summary of a past job after its to-dos and photos have been raised to 150 and 40.
 * Fetches of stored files are left without an answer, while other requests for them, such as those
 * of images, go on as usual.
 */
import { addJobPhoto } from '../../backend/outside/pros-photos.ts';
import { jobToDos } from '../../backend/records/job-to-do.ts';
import { drawnAfterData, measure, test } from '../support/bench.ts';
import { pastJobId } from '../support/past-jobs.ts';

test('a job with 40 photos and 150 to-dos', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  const { store } = backEnd;
  const job_id = await pastJobId(account, 'full');
  const toDos = store.where(jobToDos, account.accountId, 'job_id', job_id);
  // Only the missing ones are added, by going round the existing to-dos, of which there must be at
  // least one. With 10 to begin with, number 11 would copy the first.
  for (let count = toDos.length; count < 150; count++) {
    const { id: _id, ...toDo } = toDos[count % toDos.length]!;
    store.create(jobToDos, account.accountId, { ...toDo, title: `To-do ${count + 1}` });
  }
  // Even motifs come before the job and odd ones after it, 20 of each.
  for (let motif = 0; motif < 40; motif++) {
    addJobPhoto(backEnd, account.accountId, {
      job_id,
      category: motif % 2 ? 'after_job' : 'before_job',
      motif,
    });
  }
  // No file ever tells its date and place.
  await page.route('**/storage/**', (route) =>
    route.request().resourceType() === 'fetch' ? undefined : route.continue(),
  );

  const summary = page.getByRole('heading', { name: '2.5 Hour Cleaning (2 Pros)' });
  await measure('The summary of a job with 40 photos and 150 to-dos after its data', 300, () =>
    drawnAfterData(/me\/jobs\/cards/, () => page.goto(`/past-job/${job_id}`), summary),
  );
});
