/*
 * Fills the rental account with notifications of different ages and gives it one notification
 * setting. Fixed rows go straight to notify, while news about a job goes through notifyOfJob,
 * which takes the title as a function of the property. The jobs come from other samples through
 * need.
 */
import { DateTime } from 'luxon';
import { notifyOfJob } from '../jobs/notifying.ts';
import { isCancelled } from '../records/job.ts';
import { notificationSettings } from '../records/notification-setting.ts';
import { notify } from '../records/notification.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleJobsAtWork, sampleSearches } from './job-situations.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';
import { sampleSchedule } from './schedule.ts';

/**
 * Counts back from the current time on each call, so a larger number gives an older notification.
 */
const ago = (hours: number) => DateTime.utc().minus({ hours }).toISO();

/** Bills, proposals, disputes, finished jobs and messages add their own notifications. This sample adds all others. */
export const sampleNotifications = new Sample((context) => {
  const { need } = context;
  const { account_id } = need(sampleAccounts).rental;
  const { sunsetLoft } = need(sampleProperties).rental;
  const { rosa } = need(samplePros).rental;

  // The first number is an age in hours: 47 is just under two days. The last two rows are one hour
  // apart, so the welcome comes before the verified email address.
  const news: [hoursAgo: number, key: string, title: string, page: string, data?: Record<string, number>][] =
    [
      [
        5,
        'customer.guest_reservation_addresses_were_updated_in_the_source',
        'Sunset Loft was updated from its listing.',
        'address_page',
        { address_id: sunsetLoft.id },
      ],
      [
        47,
        'guest-reservation-source-addresses-sync-failed',
        'One of your calendars could not be read.',
        'guest_reservation_source_page',
      ],
      [
        900,
        'customer.homekeeper_added_you_as_private_client',
        `${rosa.name} added you as a client.`,
        'homekeeper_page',
        { homekeeper_id: rosa.id },
      ],
      [4000, 'email-verification-v1', 'Your email address is verified.', 'no_page'],
      [4001, 'customer.referral-code-skip-password', 'Welcome to VESK!', 'home_page'],
    ];
  // Rows without data get an empty object, so their address_id becomes null. The row with only a
  // homekeeper_id also ends up with null.
  for (const [hours, template_key, title, name, data = {}] of news) {
    notify(context, account_id, {
      address_id: data['address_id'] ?? null,
      title,
      template_key,
      created_at: ago(hours),
      page_data: { name, data },
    });
  }

  notifyOfJob(context, account_id, need(sampleJobsAtWork).checkedIn.job, {
    template_key: 'customer-cleaning-reminder-without-instruction',
    title: (property) => `Friendly reminder: your cleaning at ${property} is coming up.`,
    created_at: ago(1),
  });
  notifyOfJob(context, account_id, need(sampleSearches).withQuotes.job, {
    template_key: 'customer.job_request_created',
    title: (property) => `We are looking for a pro for your job at ${property}.`,
    created_at: ago(6),
  });
  // Takes up to the last four entries of each list in the schedule; a shorter list gives all it
  // has.
  const booked = Object.values(need(sampleSchedule).rental).flatMap((work) => work.slice(-4));
  // The age keeps each notification at least 30 hours before the start of the job's date. For a
  // date that began 48 hours ago, position 2 gives 30 + 14 + 48 = 92 hours. A future date adds 0,
  // so position 0 gives 30 hours.
  for (const [position, { job }] of booked.entries()) {
    notifyOfJob(context, account_id, job, {
      template_key: isCancelled(job) ? 'customers.cleanings.cancel_cleaning' : 'customers.cleanings.new_opc',
      title: (property) => `A job at ${property} was ${isCancelled(job) ? 'cancelled' : 'booked'}.`,
      created_at: ago(30 + position * 7 + Math.max(0, -DateTime.fromISO(job.date).diffNow().as('hours'))),
    });
  }
});

/** Text messages about chats only come during office hours. */
export const sampleNotificationSettings = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  // Days 0 to 4 get one range, and days 5 and 6 get an empty list. The ranges name only text
  // messages, so push notifications have none here.
  store.create(notificationSettings, account_id, {
    account_id,
    notification_type_id: 1,
    channels: ['push_notification', 'text_message'],
    allowed_time_ranges: [0, 1, 2, 3, 4, 5, 6].map((week_day) => ({
      week_day,
      channel: 'text_message',
      ranges: week_day < 5 ? ['09:00-17:00'] : [],
    })),
  });
});
