import { z } from 'zod';
import { id, type App } from '../http.ts';
import { count, listOf, query } from '../query.ts';
import { timeJob, jobs } from '../records/job.ts';
import { messages, type Message } from '../records/message.ts';
import { smartNumbers } from '../records/notification.ts';
import { findService } from '../records/service.ts';
import { sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

const inboxQuery = z.object({
  'filters[team_id]': id.optional(),
  'filters[job_ids]': listOf(id).optional(),
  per_page: count.optional(),
});

export default function (app: App): void {
  app.get('/api/v1/customer/shared-inbox/messages', (c) => {
    const session = signedIn(c);
    const { 'filters[team_id]': team, 'filters[job_ids]': jobIds, per_page } = query(c, inboxQuery);
    const wanted = session
      .list(messages)
      .filter(
        ({ team_id, job_id = 0 }) => (!team || team_id === team) && (!jobIds || jobIds.includes(job_id)),
      );
    return sendList(c, session, inPagesFromTheEnd(wanted, per_page || wanted.length), {
      view: showMessage,
      includes: {
        chat_room_key: ({ team_id }) => `customer_account_id-${session.account.id},team_id-${team_id}`,
        metadata: showSubject,
      },
    });
  });

  app.get('/api/v1/customer/shared-inbox/list-proxy-numbers', (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(smartNumbers));
  });
}

/** The first page holds the newest messages, and each page reads from its oldest on. */
function inPagesFromTheEnd(all: Stored<Message>[], size: number): Stored<Message>[] {
  const left = all.toSorted((a, b) => a.sent_at.localeCompare(b.sent_at));
  const ordered: Stored<Message>[] = [];
  while (left.length) ordered.push(...left.splice(-size));
  return ordered;
}

function showMessage({ id, sent_at, is_read, from_member, text }: Stored<Message>) {
  return {
    id,
    type: 'text',
    sent_at,
    is_read,
    is_internal: false,
    from_member,
    content: { text, files: [] },
  };
}

/** The job that a message is about. */
function showSubject({ job_id }: Message, session: Session) {
  const stored = job_id && session.get(jobs, job_id);
  if (!stored) return {};
  const job = timeJob(session.store, session.account.id, stored);
  const { id, date, start_time, address_id, is_private } = job;
  return {
    job: {
      id,
      date,
      start_time,
      start_datetime: job.start.toISO(),
      state: job.job_progress,
      address_id,
      is_private,
    },
    booking: { id: job.booking_id },
    address: { id: address_id },
    service_type_details: { name: findService(job.service_type_key).name },
  };
}
