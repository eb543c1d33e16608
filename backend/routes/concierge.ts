import { z } from 'zod';
import { answerProposal } from '../feedback/disputes.ts';
import { body, fail, text, type App } from '../http.ts';
import { now } from '../jobs/times.ts';
import { flag, query } from '../query.ts';
import { conciergeItems } from '../records/concierge-item.ts';
import { disputes } from '../records/dispute.ts';
import { jobs } from '../records/job.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const items = '/api/v1/customer/concierge-items';

const newItem = z.object({
  type: z.string().regex(/^support\.\w{1,40}$/),
  data: z.object({
    subject: text.min(1, 'Please enter a subject.'),
    body: z.string().min(1, 'Please enter a message.').max(100_000),
    emails: z.array(z.email()).default([]),
    attachments: z.array(text).default([]),
  }),
  metadata: z.looseObject({ job_id: z.int().nullish() }).nullish(),
});

const disputeAnswers = new Map<string, 'accepted' | 'rejected'>([
  ['accept_dispute_counter_proposal', 'accepted'],
  ['reject_dispute_counter_proposal', 'rejected'],
]);

export default function (app: App): void {
  app.get(items, (c) => {
    const session = signedIn(c);
    const wish = query(c, z.object({ is_marked_done: flag.optional(), not_created_by: text.optional() }));
    const wanted = session
      .list(conciergeItems)
      .filter(({ created_by }) => created_by !== wish.not_created_by)
      .filter(({ is_marked_done }) => is_marked_done === (wish.is_marked_done ?? is_marked_done));
    return sendList(c, session, wanted.reverse());
  });

  app.get(`${items}/:id{[0-9]+}`, (c) => c.json(find(signedIn(c), conciergeItems, c.req.param('id'))));

  app.post(items, async (c) => {
    const session = signedIn(c);
    return c.json(createSupportRequest(session, await body(c, newItem)));
  });

  app.post(`${items}/:id{[0-9]+}/action`, async (c) => {
    const session = signedIn(c);
    const { action_name } = await body(c, z.object({ action_name: text }));
    const item = find(session, conciergeItems, c.req.param('id'));
    const dispute = session.list(disputes).find(({ concierge_item_id }) => concierge_item_id === item.id);
    const answer = disputeAnswers.get(action_name);
    if (!dispute || !answer) fail(422, 'This item has no such action.');
    answerProposal(c.var, session.account.id, dispute, answer);
    return c.json(find(session, conciergeItems, item.id));
  });
}

function createSupportRequest(session: Session, { type, data, metadata }: z.output<typeof newItem>) {
  const { store, account } = session;
  const created_at = now();
  return store.transaction(() => {
    const { id } = store.create(conciergeItems, account.id, {
      address_id: metadata?.job_id ? find(session, jobs, metadata.job_id).address_id : null,
      type,
      header_text: null,
      created_by: 'Customer',
      created_at,
      is_marked_done: false,
      metadata: {},
      components: [],
    });
    // An item has one ticket, which goes by the item's id.
    const ticket = {
      id,
      subject: data.subject,
      status: 'waiting_on_vesk',
      comments: [],
      last_update_at: created_at,
    };
    return store.update(conciergeItems, account.id, id, {
      metadata: { support_ticket_id: id, request_data: data, custom: metadata ?? {} },
      components: [{ id, key: 'support_ticket', value: ticket }],
    });
  });
}
