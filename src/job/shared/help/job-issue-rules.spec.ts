import type { JobDetail } from '~/models/job-detail';
import { kindForConcierge, negativeReviewSentence } from './job-issue-rules';

const detail = (job: object, key = 'regular_cleaning.one_hour', homekeeper_jobs = [{ id: 1 }]) =>
  ({
    job: { status: 'completed', state: 'completed', job_progress: 'completed', ...job },
    booking: { bookable_service: { key } },
    homekeeper_jobs,
  }) as JobDetail;

describe('an issue with a job', () => {
  it.each([
    ['a finished job', detail({}), undefined, null],
    ['a turnover', detail({}, 'regular_cleaning.turnover_one_hour'), 'Completed', '2_pro_job'],
    ['a job without a pro', detail({}, undefined, []), undefined, '2_pro_job'],
    ['cancelled, says the history', detail({}, 'turnover'), 'Cancelled by you', 'client_cancelled'],
    ['cancelled, says the state', detail({ state: 'cancelled by you' }), undefined, 'client_cancelled'],
    [
      'cancelled, says the progress',
      detail({ job_progress: 'client_cancelled' }),
      undefined,
      'client_cancelled',
    ],
  ])('%s', (_name, job, status, kind) => {
    expect(kindForConcierge(job, status)).toBe(kind);
  });

  it.each([
    [[], /^$/],
    [[2000, 2500], /^You recieved \$45 credit\.$/],
    [[4550], /^You had the Satisfaction Guarantee coverage, and recieved \$45\.5 credit,/],
  ])('tells of the credits %j', (amounts, sentence) => {
    expect(negativeReviewSentence(amounts.map((amount) => ({ amount })))).toMatch(sentence);
  });
});
