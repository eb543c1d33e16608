/*
 * Brings the JSON records of an older data file up to the form that the current code reads. The
 * file keeps its version in SQLite's `user_version`, and `bringUpToDate` runs the steps after that
 * number in order, then stores the new number. The steps build on each other: a later one finds
 * the fields as the earlier ones left them, under the names they had then. Most steps are plain
 * SQL over all accounts at once, while the second also needs prices and discounts from the service
 * and partner lists.
 */
import type { DatabaseSync } from 'node:sqlite';
import { nowInMs } from './clock.ts';
import { discounted, findPartner } from './records/partner.ts';
import { cleaning, services } from './records/service.ts';

/**
 * Changes a data file, so that all other code only needs to know today's records. Step n makes version n out of
 * version n − 1. If you change how records are kept, add a step, and leave the earlier steps as they are.
 */
const steps: ((db: DatabaseSync) => void)[] = [
  // 1: Changes that time brings now have due dates. Some kinds get fields that were missing or meant something else.
  (db) => {
    // Some files of version 0 already have this column, and adding it twice would throw.
    if (!db.prepare("SELECT 1 FROM pragma_table_info('records') WHERE name = 'due'").get())
      db.exec('ALTER TABLE records ADD COLUMN due INTEGER');
    // The last day on which the account was used. The file held the end of this day.
    const lastUse = `MIN(${nowInMs()}, IFNULL((
      SELECT day.data ->> 'ends_at' - 86400000 FROM records AS day WHERE day.kind = 'day' AND day.owner = records.owner
    ), ${nowInMs()}))`;
    // The order of these statements matters. The `day` records go only after the last use of
    // `lastUse`, and `courses` only after both updates that read it. Bookings copy `gap` from
    // their stay before the stays lose it. `json_insert` leaves a field that exists alone, while
    // `json_set` overwrites it. For the plans, if the last job is on 29 March, the jobs from 2 to
    // 29 March count, and they come back 28 days later, from 30 March to 26 April.
    db.exec(`
      -- The kinds that already have their due dates.
      CREATE TABLE IF NOT EXISTS courses (kind TEXT PRIMARY KEY);
      UPDATE records SET due = -${lastUse}
      WHERE kind NOT IN (SELECT kind FROM courses) AND kind IN (
        'auto-schedule', 'bid', 'dispute', 'invitation', 'job', 'maintenance-plan', 'plan', 'pro-request', 'reservation',
        'reservation-source', 'search-step', 'subscription', 'workflow'
      );
      -- Nobody is told now that no pro was found weeks ago.
      UPDATE records SET data = json_set(data, '$.search', 'failed')
      WHERE kind NOT IN (SELECT kind FROM courses) AND kind = 'job'
        AND data ->> 'job_progress' IN ('request_waiting_reply', 'substitute_requested')
        AND IFNULL(data ->> 'requested_until', data ->> 'date') < date(${lastUse} / 1000, 'unixepoch', '-1 day');
      DROP TABLE courses;

      UPDATE records SET data = json_insert(data, '$.counted_at',
        strftime('%Y-%m-%dT%H:%M:%fZ', ${lastUse} / 1000.0, 'unixepoch')
      ) WHERE kind = 'item';
      DELETE FROM records WHERE kind = 'day';

      -- A booking named the stay after which it cleans, and the stay knew until when.
      UPDATE records SET data = json_insert(json_remove(data, '$.reservation_id'), '$.gap', json((
        SELECT stay.data -> 'gap' FROM records AS stay
        WHERE stay.kind = 'reservation' AND stay.id = records.data ->> 'reservation_id'
      ))) WHERE kind = 'booking';
      UPDATE records SET data = json_insert(json_remove(data, '$.gap'), '$.told_at', '') WHERE kind = 'reservation';

      -- A notification had one mark for everybody: it was read or not.
      UPDATE records SET data = json_insert(json_remove(data, '$.is_read', '$.user_id'), '$.unread_by', json((
        SELECT json_group_array(user.id) FROM records AS user
        WHERE user.kind = 'user' AND user.owner = records.owner AND NOT records.data ->> 'is_read'
      ))) WHERE kind = 'notification';

      UPDATE records SET data = json_insert(data, '$.was_invited', json('false'), '$.user_id', (
        SELECT user.id FROM records AS user
        WHERE user.kind = 'user' AND user.owner = records.data ->> 'employee_customer_id'
        ORDER BY lower(user.data ->> 'email') = lower(records.data ->> 'source_user_email') DESC, user.id LIMIT 1
      )) WHERE kind = 'employee';
      UPDATE records SET data = json_insert(data, '$.user_id', (
        SELECT user.id FROM records AS user
        WHERE user.kind = 'user' AND user.owner = records.owner AND user.data ->> 'role' = 'owner'
      )) WHERE kind = 'api-key';

      UPDATE records SET data = json_insert(data, '$.suggestion.date', (
        SELECT job.data ->> 'date' FROM records AS job WHERE job.kind = 'job' AND job.id = records.data ->> 'job_id'
      )) WHERE kind = 'message' AND data ->> '$.suggestion.data.booking_id';
      UPDATE records SET data = json_insert(data, '$.last_read_at', data ->> 'last_sync_at')
      WHERE kind = 'reservation-source' AND data ->> 'last_sync_at';
      UPDATE records SET data = json_insert(data, '$.version_id', 0) WHERE kind = 'workflow-run';
      UPDATE records SET data = json_insert(data, '$.until', '9999-12-31') WHERE kind = 'answered-suggestion';
      -- "replaces" was a single id.
      UPDATE records SET data = json_set(data, '$.replaces', json((
        SELECT json_group_array(value) FROM json_each(records.data, '$.replaces')
      ))) WHERE kind = 'pro-request';

      -- A plan without its next jobs goes on as in its last four weeks: at fixed times, or by requests.
      UPDATE records AS plan SET data = json_insert(data, '$.next', json_object('days', 28, 'starts', json((
        SELECT json_group_array(json(iif(job ->> 'requested_until' IS NULL,
          json_object('date', date(day, '28 days'), 'time', job ->> 'start_time', 'homekeeper_ids', json(pros)),
          json_object(
            'start_date_no_earlier_than', date(booking ->> 'start_date_no_earlier_than', '28 days'),
            'start_time_no_earlier_than', booking ->> 'start_time_no_earlier_than',
            'end_date_no_later_than', date(booking ->> 'end_date_no_later_than', '28 days'),
            'end_time_no_later_than', booking ->> 'end_time_no_later_than'
          )
        )))
        FROM (
          SELECT job.data AS job, booking.data AS booking, job.data ->> 'date' AS day, (
            SELECT json_group_array(share.data ->> 'homekeeper_id') FROM records AS share
            WHERE share.kind = 'job-pro' AND share.owner = job.owner
              AND json_extract(share.data, '$.job_id') = job.id AND share.data ->> 'left' IS NULL
          ) AS pros, max(job.data ->> 'date') OVER () AS last
          FROM records AS job JOIN records AS booking ON booking.id = job.data ->> 'booking_id'
          WHERE job.kind = 'job' AND job.owner = plan.owner AND booking.data ->> 'plan_id' = plan.id
        ) WHERE day > date(last, '-28 days')
      )))) WHERE kind = 'plan' AND data ->> 'plan_frequency' <> 'once' AND data -> 'next' IS NULL;
    `);
  },
  // 2: The rate of a private pro was the booking's price. Now the pro's share has the rate, and other pros come for
  // the list price, as many as the service takes.
  (db) => {
    const set = db.prepare('UPDATE records SET data = json_set(data, ?, json(?)) WHERE id = ?');
    // One row for each share of a private pro. A rate that the share already has wins, even a JSON
    // null. Otherwise a private job passes on the booking's price, and other jobs get null. The
    // left joins keep shares whose property has no price of its own for this service.
    const shares = db.prepare(`
      SELECT share.id AS share, booking.id AS booking, job.id AS job, booking.data ->> 'service_type_key' AS key,
        coalesce(share.data -> 'rate', iif(job.data ->> 'is_private', booking.data -> 'price', 'null')) AS rate,
        job.data ->> 'is_private' AND job.data ->> 'job_progress' <> 'completed' AS is_open,
        own.data ->> 'base_price' AS own_price, payer.data ->> 'partner' AS partner,
        payer.data ->> '$.billing.charge.type' = 'after_cleaning' AS pays_after
      FROM records AS share
      JOIN records AS pro ON pro.id = share.data ->> 'homekeeper_id' AND pro.data ->> 'is_private'
      JOIN records AS job ON job.id = share.data ->> 'job_id'
      JOIN records AS booking ON booking.id = job.data ->> 'booking_id'
      LEFT JOIN records AS payer ON payer.id = booking.owner
      LEFT JOIN records AS own ON own.kind = 'own-price' AND own.data ->> 'key' = booking.data ->> 'service_type_key'
        AND own.data ->> 'address_id' = booking.data ->> 'address_id'
      WHERE share.kind = 'job-pro'
    `);
    // `all()` reads every row before the first write. Two private pros on one booking therefore
    // both get its old price as their rate, although the first round may already change that
    // price.
    for (const { share, booking, job, key, rate, is_open, own_price, partner, pays_after } of shares.all()) {
      // Completed jobs get their rate as well; only the price and the number of pros are limited
      // to open ones.
      set.run('$.rate', rate ?? null, share ?? null);
      const service = services.find((one) => one.key === key);
      const discount = service?.category === cleaning && findPartner(String(partner))?.discount;
      // The property's own price goes before the list price, even if it is 0. The partner's
      // discount counts for cleanings only.
      const price = discounted(Number(own_price ?? service?.price ?? 0), discount || 0);
      // Who pays after the cleaning pays 10% more, rounded to the nearest 100: 12345 becomes
      // 135.795, then 136, then 13600. Other prices stay unrounded here.
      const charged = pays_after ? Math.round((price * 110) / 10_000) * 100 : price;
      // With a result of 0, for example if neither an own price nor the service is found, the
      // booking keeps its price.
      if (is_open && charged) set.run('$.price', charged, booking ?? null);
      if (is_open && service) set.run('$.pros_needed', service.pros ?? 1, job ?? null);
    }
  },
  // 3: Work is no longer marked as replaced before the pro who was asked says yes.
  (db) => {
    // A booking loses the mark as soon as one of its jobs isn't cancelled. If all its jobs are
    // cancelled, it keeps the mark. Records without the mark don't change, as `json_remove`
    // ignores a missing field.
    db.exec(`
      UPDATE records SET data = json_remove(data, '$.is_replaced')
      WHERE (kind = 'plan' AND data ->> 'state' = 'active') OR (kind = 'booking' AND id IN (
        SELECT data ->> 'booking_id' FROM records
        WHERE kind = 'job' AND data ->> 'job_progress' NOT IN ('client_cancelled', 'request_cancelled')
      ))
    `);
  },
  // 4: Some fields get names that say what they hold.
  (db) => {
    // A missing field gives an SQL NULL, and the record is skipped; otherwise it would gain the
    // new field with null. A field that holds a JSON null is renamed like others. The old value is
    // still readable after `json_remove`, since `data` is the row as it was before the update.
    const rename = db.prepare(`
      UPDATE records SET data = json_insert(json_remove(data, '$.' || :old), '$.' || :new, json(data -> :old))
      WHERE kind = :kind AND data -> :old IS NOT NULL
    `);
    // Step 1 writes this field under its old name, so this step relies on running after it.
    rename.run({ kind: 'booking', old: 'gap', new: 'free_time' });
    rename.run({ kind: 'booking', old: 'former', new: 'previous_offer' });
    rename.run({ kind: 'reservation', old: 'told_at', new: 'dates_changed_at' });
    rename.run({ kind: 'auto-schedule', old: 'has_lost_job', new: 'needs_new_look' });
  },
  // 5: Each user has a language and a look of their own. The account had one for everybody.
  (db) => {
    // Both statements below share this condition, so exactly the entries that were offered to the
    // users are deleted.
    const entries =
      "kind = 'metadata' AND data ->> 'name' IN ('language', 'theme_mode', 'app_theme_variant')";
    // Copying has to come before deleting. Inside the subquery, a bare `data` is the account's
    // entry, not the user. An account without such entries gives an empty object, and the patch
    // then changes nothing.
    db.exec(`
      UPDATE records AS user SET data = json_patch(data, (
        SELECT json_group_object(data ->> 'name', data ->> 'value') FROM records
        WHERE ${entries} AND owner = user.owner
      )) WHERE kind = 'user';
      DELETE FROM records WHERE ${entries};
    `);
  },
];

/**
 * Runs the steps that the file still lacks. Call it in a transaction: if the back end is killed meanwhile, the file
 * stays as it was.
 */
export function bringUpToDate(db: DatabaseSync): void {
  // SQLite starts a file at 0, so one that never got a number runs through all steps.
  const version = Number(db.prepare('PRAGMA user_version').get()?.['user_version']);
  // Without this check `slice` would give no steps, and the code would go on with records it
  // doesn't know.
  if (version > steps.length) throw new Error('a newer version of the back end has written it.');
  // A file of version 2 skips the first two steps and starts with step 3.
  for (const step of steps.slice(version)) step(db);
  if (version < steps.length) db.exec(`PRAGMA user_version = ${steps.length}`);
}
