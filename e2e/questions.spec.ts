/*
 * Checks that a question tells what its answer will end, and that the answer cannot be pressed
 * before this is known. The first test gives the answers one after another, counts in the store
 * what the account has before and after, and looks in the question for words about each count that
 * changed. After each answer the store is filled again from a copy, so all start from the same
 * data. The tests built from TOLD hold back a read, let it fail, and expect the button to stay
 * disabled until a retry succeeds.
 */
import type { Page } from '@playwright/test';
import { cardsOf, itemsByCard } from '../backend/checklists/cards.ts';
import { balanceOf } from '../backend/money/ledger.ts';
import { bookings } from '../backend/records/booking.ts';
import { checklists } from '../backend/records/checklist.ts';
import { items } from '../backend/records/item.ts';
import { jobToDos } from '../backend/records/job-to-do.ts';
import { sharesOf } from '../backend/records/job-pro.ts';
import { hasPassed, isClosed, jobs, timeJob } from '../backend/records/job.ts';
import { reservations } from '../backend/records/reservation.ts';
import { Session } from '../backend/session.ts';
import { Store } from '../backend/store.ts';
import { choose } from './support/choose.ts';
import { openWith } from './support/open-with.ts';
import { type Account, expect, test } from './support/test.ts';

const API = 'api/v1/customer';

/**
 * Takes the first match on the page. Answers are looked up inside their dialog instead, since
 * "Delete Property" names both the button that asks and the one that answers.
 */
const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first().click();

/** What an account can lose, and the words by which a question speaks of it. */
const WORDS = {
  jobs: /\bjobs?\b.* cancel/i,
  'jobs with their pro': /\bjobs?\b.* (cancel|may lose their pro)/i,
  'to-dos': /to-dos|checklist/i,
  'done to-dos': /has done \d+ of \d+ to-dos/i,
  items: /\bitems\b/i,
  stays: /\breservations?\b/i,
  balance: /\$\d/,
};
/**
 * Ties the words to the counts: countsOf must return a number for each key of WORDS, so a new kind
 * of loss needs both a pattern and a count.
 */
type Loss = keyof typeof WORDS;

const doneToDos = (store: Store, { accountId }: Account, job: { id: number }) =>
  store.where(jobToDos, accountId, 'job_id', job.id).filter(({ performance }) => performance === 'performed');

/**
 * Reads the store and not the page, so the result does not depend on what the page has loaded.
 * Only totals are compared: an answer that ended one thing and added another of its kind would
 * show no change.
 */
function countsOf(store: Store, account: Account): Record<Loss, number> {
  const { accountId, token } = account;
  const session = new Session(store, token ?? '');
  const coming = session
    .list(jobs)
    .map((job) => timeJob(store, accountId, job))
    .filter((job) => !isClosed(job) && !hasPassed(job));
  const itemsOf = itemsByCard(store, accountId);
  const cards = session.list(checklists).flatMap((list) => cardsOf(store, accountId, list));
  // A job that stays but loses its last share lowers "jobs with their pro" and leaves "jobs"
  // alone, which is why the two are counted apart.
  return {
    jobs: coming.length,
    'jobs with their pro': coming.filter((job) => sharesOf(store, accountId, job).length).length,
    'to-dos': cards.flatMap((card) => itemsOf(card).tasks).length,
    'done to-dos': coming.flatMap((job) => doneToDos(store, account, job)).length,
    items: session.list(items).length,
    stays: session.list(reservations).filter(({ status }) => status === 'active').length,
    balance: balanceOf(store, accountId),
  };
}

test('a question names everything that its answer would end', async ({ page, signIn, backEnd }) => {
  // Triples the time limit, as this one test goes through all the questions.
  test.slow();
  const account = await signIn();
  const { store } = backEnd;
  // Keeps the account's data as it was before the first answer. The answers really delete, so
  // check copies this back at its end.
  const whole = new Store(':memory:');
  whole.copyFrom(store);

  const homes: { id: number; address_name: string; plans: { id: number }[] }[] = await account.get(
    `${API}/addresses?includes=plans`,
  );
  const home = (name: string) => homes.find(({ address_name }) => address_name === name)!;
  const work = store
    .list(jobs, account.accountId)
    .map((job) => timeJob(store, account.accountId, job))
    .filter((job) => !isClosed(job));
  // A job with at least one to-do done, so that the change of checklist further down has done work
  // to lose.
  const begun = work.find((job) => doneToDos(store, account, job).length)!;
  const coming = work
    .filter((job) => job.start.diffNow().toMillis() > 0)
    .map((job) => store.get(bookings, account.accountId, job.booking_id)!);
  // Finds a coming booking with a free time and the reservation at its address whose check-out
  // date begins that time. Deleting this stay therefore concerns a job too.
  const afterStay = coming.find(({ free_time }) => free_time)!;
  const stay = store
    .where(reservations, account.accountId, 'address_id', afterStay.address_id)
    .find(({ check_out_date }) => afterStay.free_time?.from.startsWith(check_out_date))!;

  // Whatever act does must be finished when it resolves, because the counts are taken again right
  // away. At least one has to differ, or the check would prove nothing.
  const check = async (title: string, text: string, act: () => Promise<unknown>) => {
    const before = countsOf(store, account);
    await act();
    const after = countsOf(store, account);
    const changed = (Object.keys(WORDS) as Loss[]).filter((loss) => before[loss] !== after[loss]);
    expect(changed, `${title} ends something`).not.toEqual([]);
    // Soft, so one run reports all the missing words, and the data is still put back for the next
    // question.
    for (const loss of changed) expect.soft(text, `${title} ends ${loss}`).toMatch(WORDS[loss]);
    // When the text gives a number, it must be right: "3 jobs are cancelled" needs a drop of
    // exactly 3 in jobs. Without such a phrase, ended is undefined and this step is left out.
    const [, ended] = /(\d+) jobs? (?:is|are) cancelled/.exec(text) ?? [];
    if (ended) expect.soft(before.jobs - after.jobs, title).toBe(Number(ended));
    store.copyFrom(whole);
  };
  // Title and body are judged as one text, so a word that stands only in the title counts as told.
  const ask = async (title: string, answer: string) => {
    const question = page.getByRole('alertdialog', { name: title });
    const body = question.locator('#confirm-body');
    const button = question.getByRole('button', { name: answer, exact: true });
    // Until the text is there and could be read.
    await expect(button).toBeEnabled();
    // While it opens, nothing in it counts as shown, and `innerText` would be empty.
    await check(title, `${title} ${await body.textContent()}`, async () => {
      await button.click();
      // The closed dialog is the sign that the answer went through; counting earlier could find
      // the old data.
      await expect(question).toHaveCount(0);
    });
  };

  await page.goto(`/edit-property/${home('La Jolla Cottage').id}`);
  await press(page, 'Delete Property');
  await ask('Delete Property?', 'Delete Property');

  // Each question starts with a fresh page, since the store has been put back while the open page
  // still shows the state after the last answer.
  await page.goto('/cancellation-options');
  await press(page, 'Cancel All Jobs');
  await ask('Cancel All Jobs?', 'Cancel All Jobs');

  const bungalow = home('North Park Bungalow');
  await openWith(page, 'edit-plan', { address: bungalow, plan: bungalow.plans[0], type: 'plan' });
  await press(page, 'Cancel Plan');
  await ask('Cancel Plan?', 'Cancel Plan');

  await openWith(page, 'reschedule-cancel', { bookingId: coming[0]!.id });
  await press(page, 'Skip Job');
  await ask('Skip Job?', 'Skip Job');

  await openWith(page, 'reservation', { reservationId: stay.id });
  await press(page, 'Delete Reservation');
  await ask('Delete Reservation?', 'Delete');

  await page.goto('/active-integrations');
  await page.getByRole('region', { name: 'Airbnb' }).getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Disable Integration' }).click();
  await ask('Disable Integration?', 'Disable');

  await page.goto('/more/bulk-upload');
  await page.getByRole('radio', { name: 'Reservations' }).check();
  await page.getByLabel('Replace all reservations').check();
  const { csv_data } = await account.get(`${API}/export-data?scope=guest_reservations&file_format=csv`);
  // Only the first six lines of the account's own export, so that replacing all reservations with
  // this file ends some.
  const buffer = Buffer.from(csv_data.slice(0, 6).join('\n'));
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Import Reservations');
  await (await chooser).setFiles({ name: 'some.csv', mimeType: 'text/csv', buffer });
  await ask('Import CSV?', 'Confirm');

  const addressId = home('Hyde Park Craftsman').id;
  const [room] = await account.get(`api/v1/instructions/addresses/${addressId}/address-rooms`);
  await openWith(page, 'edit-room-details', { addressId, roomId: room.id });
  await press(page, 'Delete Room');
  await ask('Delete Room?', 'Delete Room');

  await page.goto(`/job/${begun.address_id}/${begun.id}`);
  await press(page, 'Edit Checklist');
  await choose(page, 'Checklist', "Don't Use Checklists");
  await press(page, 'Save');
  await ask('Change Checklist?', 'Change Checklist');

  for (const path of [
    `automatic-booking-property/${home('Sunset Loft').id}`,
    'onboarding/enableAutomaticBooking',
  ]) {
    await page.goto(`/${path}`);
    await choose(page, 'Earliest start time', '12:30pm');
    await choose(page, 'Latest finish time', '6:00pm');
    // No dialog opens here; the warning on the page is what has to name the loss. As an argument
    // it is read before check runs, so it is the text from before the save.
    await check(path, await page.getByText('do not fit these times').innerText(), async () => {
      await press(page, 'Save Settings');
      await expect(page.getByText('Auto-Schedule Enabled')).toBeVisible();
    });
  }
  whole.close();
});

/** What a press takes, and the read that tells it. */
const TOLD = [
  {
    loss: 'the price of a request',
    email: 'realtor@example.com',
    read: 'subscription/subscriptions*',
    answer: 'Send Job Request',
    text: /^\$\d+/,
    open: async (page: Page) => {
      await page.goto('/select-category');
      await press(page, 'Send Job Request');
    },
  },
  {
    loss: 'the job that a request replaces',
    read: 'booking-details/*',
    answer: 'Reschedule',
    text: /^This cancels the job on /,
    // Picks a job that is still ahead and has a pro; its booking is the one to be replaced.
    open: async (page: Page, store: Store, accountId: number) => {
      const coming = store
        .list(jobs, accountId)
        .map((job) => timeJob(store, accountId, job))
        .find((job) => job.start.diffNow().toMillis() > 0 && sharesOf(store, accountId, job).length);
      const bookingId = coming?.booking_id;
      await openWith(page, 'select-category', { bookingType: 'reschedule_job', bookingId });
      await press(page, 'Send Job Request');
    },
  },
  {
    loss: 'what it costs to cancel a job',
    read: 'booking-details/*',
    answer: 'Yes',
    text: /^Pool Cleaning \w+, \w+ \d+ at /,
    open: async (page: Page) => {
      await page.goto('/messages');
      await page.getByText('The pool is drained').first().click();
    },
  },
  {
    loss: 'the credit of an account',
    email: 'weekly@example.com',
    read: 'billing/balance-history',
    answer: 'Cancel Account',
    text: / Your \$\d+ credit is lost\./,
    open: async (page: Page) => {
      await page.goto('/cancellation-options');
      await press(page, 'Cancel Jobs & Delete Data');
    },
  },
];

for (const { loss, email, read, answer, text, open } of TOLD) {
  test(`a button rests until ${loss} has been read`, async ({ page, signIn, backEnd }) => {
    // Entries without an email pass undefined, which gives the same account as signIn() without an
    // argument.
    const { accountId } = await signIn(email);
    let fail = () => {};
    // The function given to a promise runs at once, so fail is the real resolver before any
    // request can wait on it. Once called, it stays resolved, and further reads fail without delay
    // until the route is removed.
    const late = new Promise<void>((resolve) => (fail = resolve));
    await page.route(`**/${read}`, async (route) => {
      await late;
      return route.fulfill({ status: 500, json: {} });
    });
    await open(page, backEnd.store, accountId);
    // The page may have a button with the same words, as "Send Job Request" both opens the
    // question and answers it; the last one is the answer.
    const button = page.getByRole('button', { name: answer, exact: true }).last();
    await expect(button).toBeDisabled();
    fail();
    const retry = page.getByRole('button', { name: 'Try Again' });
    await expect(retry).toBeVisible();
    // A failed read must not free the button either, as the customer still has not been told.
    await expect(button).toBeDisabled();
    // Removed before the retry, so that this read reaches the back end and brings the real text.
    await page.unroute(`**/${read}`);
    await retry.click();
    await expect(page.getByText(text)).toBeVisible();
    await expect(button).toBeEnabled();
  });
}
