import type { Page } from '@playwright/test';
import { withdrawJob } from '../../backend/jobs/cancelling.ts';
import { isToCome, jobs, timeJob } from '../../backend/records/job.ts';
import { proRequests, withdrawProRequests } from '../../backend/records/pro-request.ts';
import type { RunningServer } from '../../backend/server.ts';

/** Into the field that looks for addresses while somebody types. */
export async function enterAddress(page: Page, city = 'San Diego, CA'): Promise<void> {
  const typed = `123 main st ${city.slice(0, 5).toLowerCase()}`;
  await page.getByRole('combobox', { name: 'Address' }).last().pressSequentially(typed);
  // As long as a person presses: the suggestion has to stay until the button is let go.
  await page.getByRole('option', { name: `123 Main Street, ${city}, USA` }).click({ delay: 150 });
}

/** On the page that books: a general cleaning, on the nth day that is offered. */
export async function chooseCleaning(page: Page, { frequency = '', day = 2 }): Promise<void> {
  await page.getByRole('radio', { name: /^2\.5 Hour Cleaning \$/ }).check();
  if (frequency) await page.getByRole('radio', { name: frequency, exact: true }).click();
  const days = page.getByRole('radiogroup', { name: /day \w{3} \d/ });
  await days.nth(day).getByRole('radio').first().click();
  await page.getByRole('button', { name: 'Review Booking' }).click();
}

/** Who books on a day that has a job, or for which one pro is asked, is asked about that. This ends all that is to come. */
export function freeAllDays(backEnd: RunningServer, account: number): void {
  const { store } = backEnd;
  for (const { id } of store.list(jobs, account).filter((job) => isToCome(timeJob(store, account, job))))
    withdrawJob(backEnd, account, { job_id: id });
  withdrawProRequests(store, account, store.list(proRequests, account));
}
