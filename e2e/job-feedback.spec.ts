import type { Page } from '@playwright/test';
import type { BackEnd } from '../backend/http.ts';
import { rateShare } from '../backend/feedback/rating.ts';
import { askForParking, counterDispute } from '../backend/outside/pros-after-the-job.ts';
import { addresses } from '../backend/records/address.ts';
import { sharesOf } from '../backend/records/job-pro.ts';
import { timeJob } from '../backend/records/job.ts';
import { isBlocked, pros } from '../backend/records/pro.ts';
import { Place } from '../backend/samples/place.ts';
import { openWith } from './support/open-with.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const CLEANING = 'regular_cleaning.two_and_a_half_hours';
const FAILURE = { status: 500, json: { message: 'That did not work.' } };

/** A property in San Diego, and two pros of the marketplace. */
function setUp(backEnd: BackEnd, { accountId }: Account) {
  const { store } = backEnd;
  const property = store.list(addresses, accountId).find((one) => one.address_name === 'Sunset Loft')!;
  const pro = (name: string) => store.list(pros, accountId).find((one) => one.first_name === name)!;
  const place = new Place(backEnd, accountId, property);
  const finish = (service: string, people: { id: number }[]) => {
    const job = place.report(place.book(service, -1, '07:00', people, { price: 20000 }).job);
    return { job, shares: sharesOf(store, accountId, job).map(({ id }) => id) };
  };
  return { place, finish, nina: pro('Nina'), omar: pro('Omar') };
}

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().click();

test.describe('on a phone in Tokyo', () => {
  test.use({ ...phone, timezoneId: 'Asia/Tokyo' });

  test('a no-show is taken 20 minutes after the start, and sent twice gives $10 once', async ({
    page,
    backEnd,
    signIn,
  }) => {
    const account = await signIn();
    const { place, nina } = setUp(backEnd, account);
    const { job } = place.bookIn(-30, CLEANING, [nina], { price: 12500 });
    const { start } = timeJob(backEnd.store, account.accountId, job);
    const report = async (minutes: number) => {
      await page.clock.setSystemTime(start.plus({ minutes }).toJSDate());
      await openWith(page, 'contact-pro', { jobId: job.id });
      await expect(page.getByRole('link', { name: 'Text' })).toHaveAttribute('href', /^sms:\/\/\+\d+$/);
      await press(page, 'Click here');
    };

    await report(19);
    await expect(page.getByText('Please Wait to Mark No Show.')).toBeVisible();
    await report(20);
    await expect(page.getByLabel('Add $10 credit to my account')).toBeChecked();
    const loseAnswer = '**/homekeeper-did-not-show-up';
    await page.route(loseAnswer, (route) => route.fetch().then(() => route.fulfill(FAILURE)), { times: 1 });
    await press(page, 'Confirm');
    await expect(page.getByText('That did not work.')).toBeVisible();
    await press(page, 'Confirm');
    await press(page, 'Ok');

    await expect(page).toHaveURL(new RegExp(`/job/\\d+/${job.id}$`));
    await expect(page.getByText('You reported that Nina did not show up to the job.')).toBeVisible();
    expect(await account.get(`${API}/cleanings/${job.id}/billing/credits-added`)).toMatchObject([
      { amount: 1000 },
    ]);
    await press(page, 'Update Requested Times');
    await page.getByRole('combobox', { name: 'Pro', exact: true }).click();
    await page.getByRole('option', { name: 'Rosa Delgado' }).click();
    const time = page.getByRole('combobox', { name: 'Job time' });
    await expect(time).toHaveText(/^\d/);
    await expect(time).not.toHaveText(start.toFormat('h:mma').toLowerCase());
  });

  test('one of two pros is loved and tipped, and the other blocked', async ({ page, backEnd, signIn }) => {
    const account = await signIn();
    const { finish, nina, omar } = setUp(backEnd, account);
    const { job, shares } = finish('regular_cleaning.turnover_two_and_a_half_hours', [nina, omar]);

    await page.goto(`/love-it/${job.id}/${shares[0]}`);
    await expect(page.getByText('Leave Nina a Tip')).toBeVisible();
    await page.getByLabel('Review').fill('Spotless');
    await page.getByText('Custom Tip', { exact: true }).click();
    await page.getByLabel('Enter custom tip').fill('12.5');
    await page.route('**/homekeeper_jobs/*/tips', (route) => route.fulfill(FAILURE), { times: 1 });
    await press(page, 'Submit Review');
    await expect(page.getByText('That did not work.')).toBeVisible();
    await press(page, 'Submit Review');
    await expect(page.getByText('Would you like to post a review on Google Play?')).toBeVisible();
    await press(page, 'Cancel');
    await expect(page).toHaveURL(/schedule/);

    await page.goto(`/past-job/${job.id}`);
    await expect(page.getByText('You Reviewed Nina: Loved It')).toBeVisible();
    await press(page, 'Edit');
    await press(page, 'Love It');
    await expect(page.getByLabel('Review')).toHaveValue('Spotless');
    await page.goBack();
    await press(page, 'Needs Work');
    await page.getByText('Omar didn’t finish To Dos').click();
    await page.getByText('Omar didn’t have good supplies').click();
    await press(page, 'Next');
    await page.getByText('Worked too slowly').click();
    await page.getByText('Mop', { exact: true }).click();
    await expect(page.getByText('Abilities')).toBeHidden();
    await page.goBack();
    await page.getByText('Omar was unprofessional').click();
    await press(page, 'Next');
    await expect(page.getByText('Unprofessional Attitude')).toBeVisible();
    await expect(page.getByLabel('Mop', { exact: true })).toBeChecked();
    await press(page, 'Next');
    await expect(page.getByText('Make sure to fill all required fields')).toBeVisible();
    await page.getByText('No, I don’t want them again').click();
    await press(page, 'Next');
    const sent = page.waitForRequest(
      (request) => request.method() === 'PUT' && request.url().includes('feedbacks'),
    );
    await press(page, 'Block Them - Never Use Again');
    const answers = Object.entries((await sent).postDataJSON().answers);
    await expect(page.getByText('Feedback Submitted')).toBeVisible();
    await page.goBack();
    await expect(page.getByText('You Reviewed Omar: Needs Work')).toBeVisible();

    expect(answers).toHaveLength(26);
    expect(answers.filter(([, value]) => value !== null)).toEqual([
      ['didnt_finish.cleaned_slowly', true],
      ['bad_supplies.mop', true],
      ['blacklist_hk', true],
    ]);
    expect([nina, omar].map(({ id }) => isBlocked(backEnd.store, account.accountId, id))).toEqual([
      false,
      true,
    ]);
    expect(await account.get(`${API}/cleanings/${job.id}/tips`)).toMatchObject([
      { amount: 1250, homekeeper_job_id: shares[0] },
    ]);
  });
});

test('a dispute is countered and accepted, and parking is paid', async ({ page, backEnd, signIn }) => {
  const account = await signIn();
  const { finish, nina } = setUp(backEnd, account);
  const { job, shares } = finish(CLEANING, [nina]);
  rateShare(backEnd, account.accountId, { homekeeper_job_id: shares[0]!, type: 'negative' });

  await openWith(page, 'get-help', { cleaningId: job.id });
  await press(page, /Issue with this Job/);
  await expect(page.getByText('was marked as complete by Nina. What is your issue?')).toBeVisible();
  await press(page, 'The service quality was bad');
  await press(page, /want to dispute this directly with Nina/);
  await page.getByLabel('What Happened?').fill('The oven was not cleaned.');
  await page.getByLabel('What % of the job cost').pressSequentially('25%');
  await press(page, 'Open Job Dispute');
  await expect(page.getByText('Please choose how you want the money back.')).toBeVisible();
  await page.getByText('Credit', { exact: true }).click();
  await press(page, 'Open Job Dispute');
  await expect(page.getByText('Dispute Opened')).toBeVisible();

  counterDispute(backEnd, account.accountId, { job_id: job.id, percentage: 15 });
  askForParking(backEnd, account.accountId, { job_id: job.id, amount: 1500 });
  await page.goto(`/past-job/${job.id}`);
  await press(page, /Dispute Counter-Proposal/);
  await expect(page.getByText('You asked for 25%')).toBeVisible();
  await press(page, 'Accept Proposal');
  await press(page, 'Accept Request - Pay $15');
  await expect(page.getByText('Parking Reimbursement Request')).toBeHidden();
  await expect(page.getByText('Dispute Counter-Proposal')).toBeHidden();
  expect(await account.get(`${API}/cleanings/${job.id}/billing/credits-added`)).toMatchObject([
    { amount: 3000 },
  ]);
});

test('a damage claim outlives a reload, and goes to the concierge with its job', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { finish, nina } = setUp(backEnd, account);
  const { job } = finish(CLEANING, [nina]);

  await openWith(page, 'job-issue-detail', { jobId: job.id });
  await press(page, 'Something is damaged');
  await press(page, 'Submit Claim');
  await expect(page.getByText('Please answer this question.')).toHaveCount(4);
  await page.getByLabel('What did your Pro damage?').fill('A vase\nand a lamp');
  await page.getByLabel('How did your Pro damage it?').fill('They fell');
  await page.getByLabel('Link to replacement').fill('None');
  await page.getByLabel('How much are you seeking').fill('$40');
  await page.getByLabel('How much are you seeking').blur();
  await page.reload();
  await press(page, 'Something is damaged');
  await expect(page.getByLabel('How much are you seeking')).toHaveValue('$40');
  await press(page, 'Submit Claim');
  await expect(page.getByText('Damage Claim Submitted')).toBeVisible();
  await expect(page.getByRole('dialog').getByText('They fell')).toBeVisible();

  const [{ metadata }] = await account.get(`${API}/concierge-items`);
  expect(metadata.custom.job_id).toBe(job.id);
  expect(metadata.request_data.body).toBe(
    'What did your Pro damage?\nA vase\nand a lamp\n\nHow did your Pro damage it?\nThey fell\n\n' +
      'Link to replacement item or estimate:\nNone\n\nHow much are you seeking from the pro?\n$40',
  );
});

test('help is offered with every job: a turnover and a job without a pro go straight to the concierge', async ({
  page,
  backEnd,
  signIn,
}) => {
  const account = await signIn();
  const { finish, place, nina, omar } = setUp(backEnd, account);
  const turnover = finish('regular_cleaning.turnover_two_and_a_half_hours', [nina, omar]).job;
  const withoutPro = place.book('regular_cleaning.one_hour', -1, '05:10', [], { price: 5000 }).job;

  for (const job of [withoutPro, turnover]) {
    await openWith(page, 'get-help', { cleaningId: job.id });
    await press(page, /Issue with this Job/);
    await expect(page.getByText('We expect to reply within 2 business days.')).toBeVisible();
  }
  await page.getByLabel('Subject').fill('No fresh linen');
  await page.getByRole('textbox', { name: 'Message', exact: true }).fill('The beds were not made.');
  await press(page, 'Send to Concierge');
  await expect(page.getByRole('log', { name: 'Messages' })).toContainText('The beds were not made.');
  const [{ metadata }] = await account.get(`${API}/concierge-items`);
  expect(metadata.custom).toMatchObject({ suptype: '2_pro_job', job_id: turnover.id });

  await openWith(page, 'job-issue', { showsAll: true });
  await expect(page.getByRole('button', { name: / 5:10am Sunset Loft/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Not Listed' })).toBeVisible();
});
