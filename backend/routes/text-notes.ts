/*
 * Lets signed-in users add, change and delete text notes that hang on another record. A new note
 * names its target by `type` and `object_id`; the `owners` map turns that pair into a lookup,
 * which checks the target and also supplies the note's `address_id`. Changes and deletions start
 * from the note itself, found through the session.
 */
import { z } from 'zod';
import type { TextNote } from '../../src/models/to-do-card.ts';
import { findCard } from '../checklists/cards.ts';
import { withOrder } from '../checklists/views.ts';
import { now } from '../clock.ts';
import { body, fail, id, text, type App } from '../http.ts';
import { items } from '../records/item.ts';
import { textNotes } from '../records/text-note.ts';
import { find } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const path = '/api/v1/customer/text-notes';

/** Finds the record that a text belongs to, by the note's type. Only people who see that record may see the note. */
const owners = new Map<string, (session: Session, id: number) => { address_id?: number }>([
  ['address_task_group', findCard],
  ['room_object', (session, id) => find(session, items, id)],
]);

/**
 * `refine` only tests the text and doesn't change it: a body of three spaces is refused, while "
 * key " passes with its spaces.
 */
const noteBody = text.refine((value) => value.trim(), 'Please enter a text.');
const newNotes = z.object({ text_notes: z.array(z.object({ type: text, object_id: id, body: noteBody })) });

export default function (app: App): void {
  app.post(path, async (c) => {
    const session = signedIn(c);
    const { text_notes } = await body(c, newNotes);
    // All notes of one request share a transaction, so an unknown type in the third note doesn't
    // leave the first two behind.
    const created = session.store.transaction(() =>
      text_notes.map((note) => {
        const findOwner = owners.get(note.type) ?? fail(422, 'This kind of note does not exist.');
        return session.store.create(textNotes, session.account.id, {
          ...note,
          address_id: findOwner(session, note.object_id).address_id,
          created_by_id: session.user.id,
          created_at: now(),
        });
      }),
    );
    return c.json(created.map(withOrder) satisfies TextNote[]);
  });

  app.put(`${path}/:id{[0-9]+}`, async (c) => {
    const session = signedIn(c);
    // Only the body can change. A note keeps its type and target, so its `address_id` stays right
    // without another owner lookup.
    const change = await body(c, z.object({ body: noteBody }));
    const note = find(session, textNotes, c.req.param('id'));
    session.store.update(textNotes, session.account.id, note.id, change);
    return c.json(withOrder({ ...note, ...change }));
  });

  app.delete(`${path}/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    session.store.remove(textNotes, session.account.id, find(session, textNotes, c.req.param('id')).id);
    return c.body(null, 204);
  });
}
